using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

/// <summary>A hero's small card in pad mode. It grows while that hero is the chosen one.</summary>
public sealed class ScrollItem_heroCell : ScrollItemBase
{
    private const float RestingScale = 0.6f;

    private UiRect trs_card = null!;
    private Image tex_ground = null!;
    private Image tex_normalHeroThumb = null!;
    private Image tex_normalPersonaThumb = null!;
    private Image tex_skillPersonaThumb = null!;
    private Label txt_key = null!;
    private Image sp_heroCooltime = null!;
    private Image sp_personaCooltime = null!;
    private Image sp_normalHeroHPGage = null!;
    private Image sp_normalHeroHPShadowGage = null!;
    private Label txt_heroLv = null!;
    private Label txt_HeroName = null!;
    private Label txt_personaLv = null!;
    private Label txt_personaName = null!;

    private CharacterEntity? entity;
    private HPState beforeHPState;
    private bool beforeSkillReady;
    private float _wantedScale = RestingScale;

    /// <summary>Whether the card is faded, as it is while another hero's skill is aimed.</summary>
    public bool IsFaded { get; set; }

    /// <summary>An empty slot takes no room in the deck.</summary>
    public void InitEmpty() => gameObject.SetActive(false);

    /// <param name="key">The number key that stands for the card.</param>
    public void Init(CharacterEntity hero, int key)
    {
        var persona = hero.personaDataContainer!;
        entity = hero;

        tex_ground.Show($"ground/{hero.Row.element.Word()}");
        tex_normalHeroThumb.Show($"bust/{hero.Row.icon}");
        tex_skillPersonaThumb.Show($"persona/{persona.baseData.icon}");
        (txt_HeroName.Text, txt_personaName.Text) = (hero.Row.name, persona.baseData.name);
        txt_key.SetNumber(key);
        Show(HPState.Invalid, isReady: false);
        Resize(RestingScale);
    }

    /// <summary>The deck rises as a whole; the card only shows its state anew.</summary>
    public void PlayAppear() => beforeHPState = HPState.Invalid;

    public void PlayScaleUp() => _wantedScale = 1;

    public void ResumeScale() => _wantedScale = RestingScale;

    /// <summary>Brings the card up to date. Called once a frame, while its deck is shown.</summary>
    public void Update()
    {
        HeroCard.Fade(gameObject.GetOrAdd<UiGroup>(), IsFaded);

        if (Math.Abs(trs_card.Object.LocalScale.X - _wantedScale) > 0.001f)
            Resize(float.Lerp(trs_card.Object.LocalScale.X, _wantedScale, HeroCard.Ease));

        if (entity == null)
            return;

        var isReady = HeroCard.IsReady(entity);
        var state = HeroCard.ShowHealth(entity, sp_normalHeroHPGage, sp_normalHeroHPShadowGage);
        sp_heroCooltime.Amount = HeroCard.AutoSkillWait(entity);
        sp_personaCooltime.Amount = entity.activeSkillArr[0].CooltimeRatioReverse;

        if (state != beforeHPState || isReady != beforeSkillReady)
            Show(state, isReady);
    }

    private void Show(HPState state, bool isReady)
    {
        (beforeHPState, beforeSkillReady) = (state, isReady);
        ShowFaces(entity!, isReady);
        txt_HeroName.Object.SetActive(!isReady);
        txt_personaName.Object.SetActive(isReady);
        HeroCard.Dress(trs_card, sp_normalHeroHPGage, state);

        gameObject.Get<Animator>()!.Play(state switch
        {
            HPState.Death => "Die",
            HPState.Critical => isReady ? "Hp30_Alert_Skill" : "Hp30_Alert_Normal",
            _ => isReady ? "Skill" : "On",
        });
    }

    // While the skill is ready the persona has the card and the hero the badge, as on the large cards.
    private void ShowFaces(CharacterEntity hero, bool isReady)
    {
        var (own, persona) = (hero.baseDataContainer, hero.personaDataContainer!);

        tex_skillPersonaThumb.SetActive(isReady);
        tex_normalPersonaThumb.Show(isReady ? $"hero/{hero.Row.icon}" : $"persona/{persona.baseData.icon}");
        txt_heroLv.Text = BattleWords.LevelOf(isReady ? persona : own);
        txt_personaLv.Text = BattleWords.LevelOf(isReady ? own : persona);
    }

    // The row makes room by size, not by scale.
    private void Resize(float scale)
    {
        trs_card.Object.LocalScale = new Vector3(scale, scale, 1);
        transform.Size = trs_card.Size * scale;
    }
}
