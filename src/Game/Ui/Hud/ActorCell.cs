using Kav.Assets;
using Kav.Battle.Units;

namespace Kav.Ui.Hud;

/// <summary>The thumbnail of a hero or persona, with name, level, sign and role, that can be picked, dimmed and shown growing.</summary>
public abstract class ActorCell : UiBase
{
    private const float DimAlpha = 180f / 255;
    private const int LevelUpMilliseconds = 100;
    private const float NameInFront = 22;
    private const float NameBehind = 30;

    private ActorCellModel? model;
    private int _level;

    private Image tex_Thumb = null!;
    private Label txt_Name = null!;
    private SceneObject trs_LevelGrp = null!;
    private Label txt_Level = null!;
    private SceneObject trs_EasyUp = null!;
    private SceneObject trs_Before = null!;
    private Label txt_BeforeLv = null!;
    private Label txt_AfterLv = null!;
    private SceneObject trs_Attribute = null!;
    private Image sp_Zodiac = null!;
    private Image sp_Weapon = null!;
    private Image trs_Dimmed = null!;
    private SceneObject trs_Select = null!;

    [Child("Fx_Level_up")]
    private SceneObject m_LevelUpEff = null!;

    public bool IsOnlySelected
    {
        get => trs_Select.ActiveSelf;
        set => trs_Select.SetActive(value);
    }

    public (bool Dimmed, bool Interactable) DisabledCell
    {
        get => (trs_Dimmed.Object.ActiveSelf, false);
        set
        {
            trs_Dimmed.SetActive(value.Dimmed);
            trs_Dimmed.Alpha = DimAlpha;
            m_CellButton.Interactable = value.Interactable;
        }
    }

    /// <summary>Setting it makes the cell deaf to taps; reading it tells whether the cell is picked.</summary>
    public bool InActiveCell
    {
        get => IsOnlySelected;
        set => m_CellButton.Interactable = !value;
    }

    /// <summary>The strip that shows the present level and the one it will have.</summary>
    public (bool Show, int TargetLevel) ActiveEasyUp
    {
        get => (trs_EasyUp.ActiveSelf, 0);
        set
        {
            trs_EasyUp.SetActive(value.Show);

            if (value.Show)
                UpdateLevelInfo(value.TargetLevel);
        }
    }

    /// <summary>The strip with any two levels before and after; of two equal ones it shows one.</summary>
    public (bool Show, int BeforeLevel, int AfterLevel) ActiveEasyUp2
    {
        set
        {
            trs_EasyUp.SetActive(value.Show);
            trs_Before.SetActive(!value.Show || value.BeforeLevel != value.AfterLevel);

            if (value.Show)
                UpdateLevelInfo2(value.BeforeLevel, value.AfterLevel);
        }
    }

    /// <summary>How much of the card another one hides, from its left edge, in canvas units. The name stands in the rest.</summary>
    public float HiddenWidth
    {
        get;
        set
        {
            var (name, change) = (txt_Name.Object.Get<UiRect>()!, value - field);
            name.SizeDelta -= new Vector2(change, 0);
            name.AnchoredPosition += new Vector2(change / 2, 0);

            // The card behind is the smaller one, whose name must still be read.
            txt_Name.FontSize = value > 0 ? NameBehind : NameInFront;
            field = value;
        }
    }

    protected Button m_CellButton => field ??= Object.Get<Button>()!;

    /// <summary>A cell that was never filled reports none.</summary>
    protected Observable<Unit> Clicks => m_CellButton.Clicked.Where(_ => model is not null);

    public void UpdateLevelInfo(int targetLevel) => UpdateLevelInfo2(_level, targetLevel);

    public void UpdateLevelInfo2(int beforeLevel, int nextLevel)
    {
        txt_BeforeLv.SetNumber(beforeLevel);
        txt_AfterLv.SetNumber(nextLevel);
    }

    public async Task OnDimmed(bool isActive, float fadeDuration)
    {
        var (from, to) = isActive ? (0, DimAlpha) : (DimAlpha, 0f);
        trs_Dimmed.Alpha = from;

        if (isActive)
            trs_Dimmed.SetActive(true);

        await this.Tween(from, to, fadeDuration, Clock.Scaled, alpha => trs_Dimmed.Alpha = alpha);
        trs_Dimmed.SetActive(isActive);
    }

    public void PlayLevelUpEffect() => FlashLevelUp().Forget();

    /// <summary>Answers whether the model is another than the last; of the same one only the selection is read again.</summary>
    protected bool Take(ActorCellModel next)
    {
        var isNew = !ReferenceEquals(model, next);
        (model, IsOnlySelected) = (next, next.isSelected);
        return isNew;
    }

    protected void ShowActor(
        EntityType kind, string name, ActorBasicTableData? row, int level, int zodiac, SelectedActorInfo? before)
    {
        var signs = AddressableManager.Instance.LoadAtlas("Common");
        _level = level;
        ShowPlates(true);
        txt_Name.Text = name;
        txt_Level.SetAmount(model!.squadLevel != 0 ? model.squadLevel : level);
        tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(kind, UiUtil.ThumbnailSize, row?.icon ?? "");
        ShowSign(sp_Zodiac, signs, ((ZODIAC_TYPE)zodiac).ToString());
        ShowSign(sp_Weapon, signs, row is null ? null : CLabUtils.GetRoleString(row.role));

        if (before is null)
            return;

        ActiveEasyUp2 = (true, before.level, level);
        PlayLevelUpEffect();
    }

    protected void ShowEmpty(EntityType kind)
    {
        ShowPlates(false);
        txt_Name.Text = "EMPTY";
        tex_Thumb.Picture = UiUtil.LoadCharacterThumbnail(kind, UiUtil.ThumbnailSize, "Empty.png");
    }

    private static void ShowSign(Image sign, SpriteAtlas signs, string? name)
    {
        sign.Picture = name is null ? null : signs.GetSprite(name);
        sign.Object.Parent!.SetActive(sign.Picture is not null);
    }

    private void ShowPlates(bool shown)
    {
        txt_Name.Object.Parent!.SetActive(shown);
        trs_LevelGrp.SetActive(shown);
        trs_Attribute.SetActive(shown && !model!.isHideAttribute);
    }

    private async Task FlashLevelUp()
    {
        m_LevelUpEff.SetActive(true);
        await this.Delay(LevelUpMilliseconds, Clock.Scaled);
        m_LevelUpEff.SetActive(false);
    }
}
