using System.Runtime.CompilerServices;
using Kav.Assets;

namespace Quillmarsh.Corvane;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class CUIFunc
{
    private static readonly ConditionalWeakTable<Image, string> WantedPictures = [];

    public static void SetTextureAlpha(Image? image, float alpha) => Living(image)?.Alpha = alpha;

    public static void SetFillAmount(Image? image, float value) => Living(image)?.Amount = value;

    /// <summary>A disabled button greys its label along with itself, so there is nothing more to dim.</summary>
    public static void InteractableWithText(Button? button, bool value) => SetInteractable(button, value);

    public static SceneObject CreateImageObject(string objectName, SpriteAtlas? atlas, string spriteName, SceneObject? parent)
    {
        var image = UiRect.Create(objectName, Living(parent)).Object.Add<Image>();
        SetTexture(image, atlas, spriteName);
        image.SetNativeSize();

        return image.Object;
    }

    public static void SetTextureToRawImage(Image? image, string url)
    {
        if (image != null)
            ShowWhenLoaded(image, url).Forget();
    }

    private static async Task ShowWhenLoaded(Image image, string url)
    {
        WantedPictures.AddOrUpdate(image, url);
        var picture = await CMiscFunc.LoadImageTextureAsync(url).For(image);

        // A list uses its cells again, so another picture may be wanted by now.
        if (WantedPictures.TryGetValue(image, out var wanted) && wanted == url)
            image.Picture = picture;
    }
}
