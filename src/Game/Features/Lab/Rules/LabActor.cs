using System.Diagnostics.CodeAnalysis;
using Engine.Assets.Pictures;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Features.Lobby;

namespace Kav.Features.Lab.Rules;

/// <summary>One of the player's heroes or personas, by all that the lab shows of both alike. It reads the live record.</summary>
public abstract class LabActor
{
    public abstract ACTOR_TYPE Kind { get; }

    public abstract long Idx { get; }

    /// <summary>The hero's own index, or that of the persona's hero.</summary>
    public abstract long HeroIdx { get; }

    public abstract ActorBasicTableData? Row { get; }

    public abstract string Name { get; }

    public abstract int Level { get; }

    public abstract int MaxLevel { get; }

    public abstract ZODIAC_TYPE Zodiac { get; }

    /// <summary>Combat power with worn gear, but without a partner.</summary>
    public abstract int OwnPower { get; }

    /// <summary>Whom the soul dive has linked it to.</summary>
    public abstract LabActor? Partner { get; }

    /// <summary>What the next level costs; null if there is none.</summary>
    public abstract Price? LevelPrice { get; }

    /// <summary>A hero's automatic skill, or a persona's active one.</summary>
    public abstract SkillDataBasicTableData? Skill { get; }

    /// <summary>The last passive skill of its row.</summary>
    public virtual SkillDataBasicTableData? PassiveSkill => Row?.passive_skill is [.., var id] ? SkillRow(id) : null;

    public EntityType Entity => Kind == ACTOR_TYPE.HERO ? EntityType.Hero : EntityType.Persona;

    /// <summary>The next level is a new rank, which takes Echoes.</summary>
    public bool IsBeforeRankUp => LevelPrice?[1].Type == USER_RESOURCE_TYPE_12.MaterialItem;

    public Picture? Portrait => UiUtil.LoadCharacterThumbnail(Entity, UiUtil.ThumbnailSize, Row?.icon);

    public bool IsDeployed => User.GetUserFormation(User.CurrentFormationIdx)?.HeroesIdx.Contains(HeroIdx) == true;

    private static CUserInfo User => CUserInfo.Instance;

    [return: NotNullIfNotNull(nameof(hero))]
    public static LabActor? Of(CUserHeroVO? hero) => hero is null ? null : new Hero(hero);

    [return: NotNullIfNotNull(nameof(persona))]
    public static LabActor? Of(CUserPersonaVO? persona) => persona is null ? null : new Persona(persona);

    /// <summary>Finds an actor by its index; null if the player does not own it.</summary>
    public static LabActor? Find(ACTOR_TYPE kind, long idx) =>
        kind == ACTOR_TYPE.PERSONA ? Of(User.GetUserPersona(idx)) : Of(User.GetUserHero(idx));

    /// <summary>Who is meant by a way into the lab; for a persona's skill tab, <paramref name="idx"/> is the id of that skill.</summary>
    public static LabActor? Find(ACTOR_TYPE kind, LAB_CATEGORY tab, long idx) =>
        Find(kind, kind == ACTOR_TYPE.PERSONA && tab == LAB_CATEGORY.SKILL ? User.GetUserPersonaSkillBySkillId(idx)?.PersonaIdx ?? 0 : idx);

    /// <summary>The stats as they are, or as they will be after so many level-ups.</summary>
    public abstract ActorStats Stats(int levelsAhead = 0);

    private static SkillDataBasicTableData? SkillRow(int id)
    {
        var row = Tables.SkillDataBasicTable[id];

        if (row is null)
            CLogger.LogError($"skill_basic 테이블에 스킬 id: {id} 에 해당하는 데이터가 없습니다.");

        return row;
    }

    private sealed class Hero(CUserHeroVO hero) : LabActor
    {
        public override ACTOR_TYPE Kind => ACTOR_TYPE.HERO;

        public override long Idx => hero.HeroIdx;

        public override long HeroIdx => hero.HeroIdx;

        public override ActorBasicTableData? Row => hero.ActorData;

        public override string Name => hero.ShownName;

        public override int Level => hero.Level;

        public override int MaxLevel => hero.MaxLevel;

        public override ZODIAC_TYPE Zodiac => (ZODIAC_TYPE)hero.Zodiac;

        public override int OwnPower => hero.GetPower(withPersona: false);

        public override LabActor? Partner => Of(User.GetUserPersonaByHeroIdx(Idx));

        public override Price? LevelPrice => GrowthPrices.NextLevel(hero);

        public override SkillDataBasicTableData? Skill => SkillRow(Row?.auto_skill ?? 0);

        public override ActorStats Stats(int levelsAhead = 0) => ActorStats.Of(hero, levelsAhead);
    }

    private sealed class Persona(CUserPersonaVO persona) : LabActor
    {
        public override ACTOR_TYPE Kind => ACTOR_TYPE.PERSONA;

        public override long Idx => persona.PersonaIdx;

        public override long HeroIdx => persona.HeroIdx;

        public override ActorBasicTableData? Row => persona.ActorData;

        public override string Name => Row?.name ?? "";

        public override int Level => persona.Level;

        public override int MaxLevel => persona.MaxLevel;

        public override ZODIAC_TYPE Zodiac => (ZODIAC_TYPE)persona.Zodiac;

        public override int OwnPower => persona.GetPower();

        public override LabActor? Partner => Of(User.GetUserHero(HeroIdx));

        public override Price? LevelPrice => GrowthPrices.NextLevel(persona);

        public override SkillDataBasicTableData? Skill => Learned(SKILL_DATA_TYPE.Active);

        public override SkillDataBasicTableData? PassiveSkill => Learned(SKILL_DATA_TYPE.Passive) ?? base.PassiveSkill;

        public override ActorStats Stats(int levelsAhead = 0) => ActorStats.Of(persona, levelsAhead);

        private SkillDataBasicTableData? Learned(SKILL_DATA_TYPE kind) =>
            persona.PersonaSkills.Select(skill => SkillRow(skill.PskillId)).LastOrDefault(row => row?.skill == kind);
    }
}
