using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.Framework;

/// <summary>Pictures that stand in while the real one is not there yet.</summary>
public static class TextureUtils
{
    public static Picture Black => AssetStore.Current.Load<Picture>("px/black");
}
