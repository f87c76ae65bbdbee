using Engine.Assets.Pictures;
using static Kav.Framework.CConstants;

namespace Kav.Ui.Framework;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CBelowHudPanelModel
{
    public (BelowHudPanelTag Tag, SceneObject? Panel) GetCurrentOpenedPanel()
    {
        var tag = m_OpenPanels.Keys.FirstOrDefault(IsOpen);

        return (tag, GetOpenPanel(tag));
    }
}

public sealed partial class CModelManager
{
    public bool IsExist<TModel>()
        where TModel : Model => m_Models.ContainsKey(typeof(TModel));
}

public abstract partial class CPopupPresenter
{
    public void InitBackdoor() => Init();
}

public sealed partial class CSpriteNumber
{
    /// <summary>The number in whole thousands, millions and so on, from ten of them: 3151K, 12M.</summary>
    public static string MakeUnitStirng(long number) =>
        NumberShortString(number, Array.Find(units, unit => GetDigitCount(number) >= unit.Digits).Letter ?? "");

    public void SetAlldisable() => SetDigitObject(0);

    public int GetActiveDigitCount() => digits.Count(digit => digit.Object.ActiveSelf);

    /// <summary>The number of digits; 0 for a negative number.</summary>
    public static int GetDigitCount(long number) => number < 0 ? 0 : $"{number}".Length;
}

public static partial class EventSystemManager
{
    /// <summary>Locks by hand, for a developer who tries it, as <see cref="TestUnlock"/> unlocks.</summary>
    public static void TestLock() => Lock();

    public static void TestUnlock() => Unlock();

    /// <param name="x">In canvas units, as is <paramref name="y"/>.</param>
    public static bool IsPointerOverUIObject(float x, float y) => HitTest.Top(new Vector2(x, y)) != null;
}

public static partial class RewardUtil
{
    public static Task<Picture?> GetRewardThumbnailAsync(int rewardType, int uid) => Task.FromResult(GetRewardThumbnail(rewardType, uid));

    public static Task SetRewardInfoAsync(Image thumbnail, Label qty, int rewardType, int uid, int baseQty)
    {
        SetRewardInfo(thumbnail, qty, rewardType, uid, baseQty);
        return Task.CompletedTask;
    }
}

public sealed partial class UIBelowHudManager
{
    public void SetChildEnable(string childName, bool enabled) => Object.Find(childName)?.SetActive(enabled);
}

public static partial class UIDefaultControls
{
    /// <summary>Changes nothing: a control shades its states by itself.</summary>
    public static void SetDefaultColorTransitionValues(Control control)
    {
    }
}

public sealed partial class UIMaskSlider
{
    public void SetValueWithoutNotify(float input) => SetSilently(input);
}

[TemplateKind("tgg")]
public class UIToggleGroup : ToggleGroup
{
    public List<Toggle> GetToggles() => Toggles;
}

public sealed partial class UITransitionManager
{
    /// <summary>Shows or hides all covers; hidden, they do not stand in the way of touches.</summary>
    public void SetEnableCanvas(bool enable) => (m_Canvas.Alpha, m_Canvas.TakesTouches) = (enable ? 1 : 0, enable);

    public void Test_Load() => LoadTransition(TestType).Forget();

    public void Test_Unload() => UnloadTransition().Forget();
}

public sealed partial class UI_StatsRadarChart
{
    public void ClearStats() => NomalizedStats = new float[UsualAxes];

    private const int UsualAxes = 5;
}

public static partial class UiUtil
{
    public static void ForceRebuildLayoutImmediate(SceneObject? root)
    {
        if (root != null)
            root.InChildren<UiRect>()?.LayOut();
    }

    public static Task<Picture?> LoadSpriteFromAtlasAsync(string spriteName, string atlasName) =>
        Task.FromResult(LoadSpriteFromAtlas(spriteName, atlasName));
}
