using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>A hero's card in the battle. When the persona's skill is ready it turns over and glows, and is pressed to aim.</summary>
public sealed class GridItem_BattleHeroCell : UiBase
{
    private const float ReadyLift = 16;
    private const float AimingScale = 1.2f;
    private const float GrowSeconds = 0.2f;

    /// <summary>How long the card of a hero who comes in wounded rises before it warns.</summary>
    private const float AppearSeconds = 2;

    private readonly Subject<Unit> personaClickedSubject = new();
    private readonly Subject<Unit> personaSkillUsedSubject = new();

    private UiRect trs_card = null!;
    private SceneObject trs_normal = null!;
    private SceneObject trs_skill = null!;
    private SceneObject trs_personaRoot = null!;
    private SceneObject trs_NormalSkillLock = null!;
    private TouchArea trs_touchable = null!;
    private Image tex_normalGround = null!;
    private Image tex_normalHeroThumb = null!;
    private Image tex_normalPersonaThumb = null!;
    private Image tex_skillHeroThumb = null!;
    private Image tex_skillPersonaThumb = null!;
    private Image tex_heroSkill = null!;
    private Image sp_frame = null!;
    private Image sp_element = null!;
    [Child("sp_element/sp_Icon")] private Image sp_elementSign = null!;
    private Image sp_normalPersonaCooltime = null!;
    private Image sp_normalHeroCooltime = null!;
    private Image sp_personaHeroCooltime = null!;
    private Image tex_skillHeroSkill = null!;
    private Image sp_normalHeroHPGage = null!;
    private Image sp_normalHeroHPShadowGage = null!;
    private Image sp_charge = null!;
    private Label txt_normalHeroName = null!;
    private Label txt_normalHeroLv = null!;
    private Label txt_normalPersonaLv = null!;
    private Label txt_skillHeroLv = null!;
    private Label txt_skillPersonaLv = null!;
    private Label txt_SkillPersonaName = null!;
    private Label txt_wait = null!;
    private Label txt_key = null!;

    private HPState beforeHPState;
    private float _appearing;
    private Tween? _growing;

    /// <summary>The tutorial keeps the player's hands off the card.</summary>
    public bool tutorialBlockInput { get; set; }

    /// <summary>The tutorial takes the next click, to show what an aim looks like before the first real one.</summary>
    public bool tutorialCaptureFirstClick { get; set; }

    /// <summary>The tutorial lets the player aim for as long as they like.</summary>
    public bool tutorialTimeStop { get; set; }

    public CharacterEntity Entity { get; private set; } = null!;

    /// <summary>Whether the card is faded, as it is while another hero's skill is aimed.</summary>
    public bool IsFaded { get; set; }

    /// <summary>The card itself, which rises when the skill is ready.</summary>
    public UiRect Face => trs_card;

    /// <summary>Where the card is, in canvas units.</summary>
    public Area Place => trs_card.CanvasBounds;

    /// <summary>Where the mouse has taken hold of it, until it lets go.</summary>
    public Vector2? HeldAt { get; private set; }

    public Observable<Unit> Pressed =>
        trs_touchable.Pressed.Where(static pointer => pointer.Button == PointerButton.Primary).AsUnitObservable();

    public Observable<PointerEvent> DragBegan => trs_touchable.DragBegan;

    /// <summary>A click that the tutorial has taken.</summary>
    public Observable<Unit> OnPersonaClickedObservable => personaClickedSubject;

    /// <summary>An aim has ended, whether the skill was cast or put back.</summary>
    public Observable<Unit> OnPersonaSkillUsedObservable => personaSkillUsedSubject;

    /// <param name="key">The number key that stands for it.</param>
    public void Init(CharacterEntity entity, int key)
    {
        var (hero, persona, element) = (entity.Row, entity.personaDataContainer!.baseData, entity.Row.element.Word());
        Entity = entity;

        tex_normalGround.Show($"ground/{element}");
        tex_normalHeroThumb.Show($"bust/{hero.icon}");
        tex_skillHeroThumb.Show($"hero/{hero.icon}");
        tex_normalPersonaThumb.Show($"persona/{persona.icon}");
        tex_skillPersonaThumb.Show($"persona/{persona.icon}");
        tex_heroSkill.Show($"skill/{entity.baseDataContainer.autoSkillData?.basicData.icon ?? "default"}");
        tex_skillHeroSkill.Picture = tex_heroSkill.Picture;
        sp_elementSign.Show($"icon/{element}");
        sp_frame.Color = sp_element.Color = Theme.Current.Color(element);

        txt_normalHeroName.Text = hero.name;
        txt_normalHeroLv.Text = txt_skillHeroLv.Text = BattleWords.LevelOf(entity.baseDataContainer);
        txt_SkillPersonaName.Text = persona.name;
        txt_skillPersonaLv.Text = txt_normalPersonaLv.Text = BattleWords.LevelOf(entity.personaDataContainer);
        txt_key.SetNumber(key);
        sp_normalHeroHPShadowGage.Amount = 0;

        SetTutorialLock(false);
        trs_touchable.Pressed.Subscribe(pointer => HeldAt = pointer.Position).AddTo(this);
        trs_touchable.Released.Subscribe(_ => HeldAt = null).AddTo(this);
        trs_touchable.Clicked.Merge(trs_touchable.DragBegan).Subscribe(_ => ReportFirstClick()).AddTo(this);
    }

    public void PlayAppear()
    {
        Object.Get<Animator>()!.Play("Appear");
        (beforeHPState, _appearing) = (HPState.Normal, AppearSeconds);
    }

    public void SetTutorialLock(bool isLocked) => trs_NormalSkillLock.SetActive(isLocked);

    /// <summary>Shakes its head at a press that comes too early.</summary>
    public void Refuse()
    {
        trs_card.Object.Get<UiClips>()!.Play(ClipSet.Hit);
        Sounds.Play("ui.locked");
    }

    /// <summary>An animator starts over when its card comes back, and has to be told again how the hero is.</summary>
    public void RefreshHPAlertStateViaSkillState() => beforeHPState = HPState.Invalid;

    /// <summary>A drag and the card's key count as the click, or a player who does just as the lesson says would get no answer.</summary>
    internal void ReportFirstClick()
    {
        if (tutorialCaptureFirstClick && !tutorialBlockInput)
            personaClickedSubject.OnNext(default);
    }

    internal void OnAimBegan() =>
        _growing = this.Tween(
            1, AimingScale, GrowSeconds, Clock.Unscaled, scale => trs_personaRoot.LocalScale = new Vector3(scale, scale, 1));

    internal void OnAimEnded()
    {
        _growing?.Kill();
        trs_personaRoot.LocalScale = Vector3.One;
        personaSkillUsedSubject.OnNext(default);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RefreshHPAlertStateViaSkillState();

        // A card that is away is not told that the mouse has let go.
        HeldAt = null;
    }

    protected override void OnUpdate()
    {
        if (Entity == null)
            return;

        ProcessHPRelated();
        ProcessSkillCooltime();

        var lift = new Vector2(0, trs_skill.ActiveSelf ? ReadyLift : 0);
        trs_card.AnchoredPosition = Vector2.Lerp(trs_card.AnchoredPosition, lift, HeroCard.Ease);
        HeroCard.Fade(canvas, IsFaded);
    }

    private void ProcessSkillCooltime()
    {
        var skill = Entity.activeSkillArr[0];
        var skillReady = HeroCard.IsReady(Entity);

        if (skillReady && !trs_skill.ActiveSelf && Entity.Battle.WaveNumber > 0)
            Sounds.Play("skill.ready");

        trs_skill.SetActive(skillReady);
        trs_normal.SetActive(!skillReady);
        txt_wait.Object.SetActive(Entity.IsAlive);
        txt_wait.SetNumber((int)MathF.Ceiling(skill.remainingCoolTime));
        sp_charge.Amount = Entity.IsAlive ? skill.CooltimeRatio : 0;
        sp_normalPersonaCooltime.Amount = skill.CooltimeRatioReverse;
        sp_normalHeroCooltime.Amount = sp_personaHeroCooltime.Amount = HeroCard.AutoSkillWait(Entity);
    }

    private void ProcessHPRelated()
    {
        var state = HeroCard.ShowHealth(Entity, sp_normalHeroHPGage, sp_normalHeroHPShadowGage);
        HeroCard.Dress(trs_card, sp_normalHeroHPGage, state);

        if ((_appearing -= Time.Delta) > 0 && state == HPState.Critical)
            state = HPState.Normal;

        if (state == beforeHPState)
            return;

        beforeHPState = state;
        Object.Get<Animator>()!.Play(state switch { HPState.Death => "Die", HPState.Critical => "Alert", _ => "On" });
    }
}
