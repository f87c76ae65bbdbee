using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Kav.Ui.Battle;

// After a defeat: how near it was, what would have helped most, and three tips.
public sealed partial class Battle_Result
{
    private const int TipsShown = 3;
    private const int TipsKnown = 11;

    public ScrollItemContainer<ScrollItem_toolTipItem> stm_toolTipItem = null!;

    private SceneObject trs_defeatNormal = null!;
    private SceneObject trs_defeatEpic = null!;
    private SceneObject trs_missionLeftPanel_Defeat = null!;
    private SceneObject trs_loseChar = null!;
    private Label txt_reason = null!;
    private Label txt_ScoreBar = null!;
    private Label txt_ScoreDesc = null!;
    private Label txt_tips = null!;
    private Slider sld_Score = null!;
    private CUserPersonaVO? _slowPersona;

    private void ShowDefeat()
    {
        // Rounded first, or a fifth would count as 19 percent.
        var percentLeft = Math.Max(1, (int)MathF.Round((1 - data.redundantScorePerc) * 100, 3));
        var squad = BattleManager.Instance?.HeroBySlotList.OfType<CharacterEntity>().ToList() ?? [];
        var spares = CUserInfo.Instance.UserHeroes.Where(hero => squad.TrueForAll(unit => unit.baseTableID != hero.HeroId)).ToList();
        var tips = Enumerable.Range(1, TipsKnown).Where(number => Applies(number, squad, spares))
            .Select(number => Words.Find($"IN_GAME_REWARD_TOOL_TIP_{number:00}")).OfType<string>().ToList();

        trs_defeatNormal.SetActive(!data.isAdventure);
        trs_defeatEpic.SetActive(data.isAdventure);
        txt_reason.Text = Words.Of(data.result == BATTLE_STATE_TYPE_12.DefeatTimeout ? "BATTLE_DEFEAT_TIME" : "BATTLE_DEFEAT_FALLEN");
        txt_ScoreBar.Text = Words.Of("STAGE_RESULT_DEFEAT_GUIDE_PROGRESS_BAR_TEST", percentLeft);
        txt_ScoreDesc.Text = FirstAdvice(squad, spares);
        sld_Score.Value = data.redundantScorePerc;

        Dice.Effects.Shuffle(tips);
        Fill(stm_toolTipItem, [.. tips.Take(TipsShown)], (row, tip) => row.txt_desc.Text = tip);
    }

    // Whoever leaves places free need not hear of levels yet.
    private string FirstAdvice(List<CharacterEntity> squad, List<CUserHeroVO> spares)
    {
        var (free, ready) = (Limits.SquadSize - data.heroParticipantCnt, spares.Count(hero => hero.HasPersona));
        var unlinked = LeftBehind;
        _slowPersona = SlowPersona(squad);

        return Math.Min(free, ready) is > 0 and var places ? Words.Of(places == 1 ? "BATTLE_DEFEAT_PLACE" : "BATTLE_DEFEAT_PLACES", places)
            : unlinked is not null ? Words.Of("BATTLE_DEFEAT_UNLINKED", unlinked.ShownName)
            : _slowPersona is { } slow ? Words.Of("BATTLE_DEFEAT_PERSONA", slow.ActorData?.name ?? "", slow.Level)
            : squad is [_, ..] && squad.TrueForAll(IsGrown) ? Words.Of("BATTLE_DEFEAT_GROWN")
            : Words.Of("STAGE_RESULT_DEFEAT_GUIDE_DESCRIPTION", data.LevelsForNextTry);

        static bool IsGrown(CharacterEntity unit) => LevelOf(unit) >= Tables.ConfigTable12.Data.hero_max_level;
    }

    /// <summary>Whether a tip would have helped this squad, and leads to no room that is still locked.</summary>
    private static bool Applies(int tip, List<CharacterEntity> squad, List<CUserHeroVO> spares)
    {
        var user = CUserInfo.Instance;

        return tip switch
        {
            1 => IsOpen(CONTENT_OPEN_TYPE.LAB) && squad is [_, ..]
                && squad.Max(LevelOf) - squad.Min(LevelOf) >= DefeatAdvice.UnevenLevels,
            2 => IsOpen(CONTENT_OPEN_TYPE.LAB) && user.UserHeroes.Any(hero =>
                squad.Exists(unit => unit.baseTableID == hero.HeroId) && AutoEquip.Choose(hero.HeroIdx).Count > 0),
            3 => IsOpen(CONTENT_OPEN_TYPE.LAB) && squad.Exists(static unit =>
                SignBond(unit.personaZodiac, unit.heroZodiac) < SignBond(unit.heroZodiac, unit.heroZodiac)),
            4 => IsOpen(CONTENT_OPEN_TYPE.LAB),
            5 => Misses(PERSONA_ROLE_TYPE_12.TANK),
            6 => Misses(PERSONA_ROLE_TYPE_12.HEALER),
            9 => IsOpen(CONTENT_OPEN_TYPE.SCANNER) && user.Fuels.CurrentValue > 0,
            10 => IsOpen(CONTENT_OPEN_TYPE.FABRICATOR) && user.UserClearedStages.Any(stage => stage.Grade < Limits.MostStars),
            _ => true,
        };

        bool Misses(PERSONA_ROLE_TYPE_12 role) => !squad.Exists(unit => unit.Row.role == role)
            && spares.Exists(hero => hero.HasPersona && hero.ActorData?.role == role);

        static int SignBond(int persona, int hero) => Synergy.GetZodiacBuffInfo(persona, hero)[0];
    }

    /// <summary>The lowest persona of the squad that minerals alone would bring nearer to its hero.</summary>
    private static CUserPersonaVO? SlowPersona(List<CharacterEntity> squad) =>
    (
        from hero in CUserInfo.Instance.UserHeroes
        let persona = CUserInfo.Instance.GetUserPersonaByHeroIdx(hero.HeroIdx)
        where persona is not null && squad.Exists(unit => unit.baseTableID == hero.HeroId)
            && IsOpen(CONTENT_OPEN_TYPE.LAB) && DefeatAdvice.IsPersonaSlow(hero.Level, persona.Level)
        select persona
    ).MinBy(persona => persona.Level);

    private static int LevelOf(CharacterEntity unit) => unit.baseDataContainer.actor_level;

    private static bool IsOpen(CONTENT_OPEN_TYPE content) => ContentManager.Instance.IsOpenedContent(content);

    private CLobbySceneData WayToLab()
    {
        if (LeftBehind is { } unlinked)
            return CLobbySceneData.ToLab(ContentType.Battle, unlinked, LAB_CATEGORY.SOULDIVE);

        var way = CLobbySceneData.ToLab(ContentType.Battle, hero: null, LAB_CATEGORY.NONE);

        if (_slowPersona is { } slow)
            (way.actor, way.actor_idx) = (ACTOR_TYPE.PERSONA, slow.PersonaIdx);

        return way;
    }
}
