/*
 * Carries out parsed console lines on the running battle, and holds the commands that act on
 * units. Run picks the handler by command; handlers take their unit from Target or
 * SelectedOrAllHeroes, and their ids and numbers from the line. What a line lacks is thrown as a
 * refusal, which OnConsoleEntered catches and prints. Effects, the test buff included, go through
 * Afflict, and the kill commands through Kill.
 */
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Framework.Components;
using Kav.Ui.Battle;

namespace Kav.DevTools.Cheats;

// What each command does, and those that act on units.
public sealed partial class InGameCheat
{
    private const int NamesInAHelpLine = 5;
    private const float SummonRadius = 2;
    private const int MostSummoned = 200;
    private const int HighestSummonedLevel = 999;
    private const float DissolveSeconds = 0.5f;
    private const float SuperPower = 10_000;

    private List<CharacterEntity> SelectedOrAllHeroes => Selected is { } unit ? [unit] : [.. Battle.HeroList];

    private void Run(CheatLine line)
    {
        switch (line.Command)
        {
            case CommandType.help: PrintHelp(); break;
            case CommandType.effect: ApplyEffect(line); break;
            case CommandType.summon: Summon(line); break;
            case CommandType.battle_log: SwitchOverlay(line.Number(0)); break;
            // The list is copied first, since a death that takes a unit out of the list being
            // walked would break the loop.
            case CommandType.killAllPlayer: Battle.HeroList.ToList().ForEach(Kill); break;
            case CommandType.killAllEnemies: Battle.TotalEnemyList.ToList().ForEach(Kill); break;
            case CommandType.kill: Kill(Target(line)); break;
            // A second argument makes this an effect with a duration: "useSkill 5 1000" is handled
            // like "effect 5 1000", while "useSkill 5" performs skill 5.
            case CommandType.useSkill when line.Arguments.Length > 1: ApplyEffect(line); break;
            case CommandType.useSkill: UseSkill(line); break;
            case CommandType.useAutoSkill: Target(line).cheatForceUseAutoSkill = true; break;
            case CommandType.camp: Camp(line); break;
            case CommandType.cut_event_enter: PlayCutEvent(line, CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE); break;
            case CommandType.cut_event_victory: PlayCutEvent(line, CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE); break;
            case CommandType.testBuff: Afflict(Target(line), TestBuff()); break;
            case CommandType.personaCooltime: SelectedOrAllHeroes.ForEach(ReadyPersona); break;
            case CommandType.toggleTime: Target(line).IsPaused ^= true; break;
            case CommandType.dissolve: Target(line).PlayDissolve(DissolveSeconds); break;
            case CommandType.undissolve: Target(line).PlayUnDissolve(DissolveSeconds); break;
            case CommandType.superPower: SelectedOrAllHeroes.ForEach(Empower); break;
            case CommandType.showReport when line.Arguments is ["grading"]: PrintGrading(); break;
            case CommandType.showReport: Popup_BattleReport.Create(); break;
            case CommandType.actorPlay: ActorPlay(line); break;
            case CommandType.actorResume: Battle.HeroList.ForEach(ActorResume); break;
            case CommandType.win: Battle.cheatWin = true; break;
            case CommandType.lose: Battle.cheatLose = true; break;
            // StageOf is evaluated before the task starts, so a wrong id is still refused on the
            // console.
            case CommandType.winStage: WinStage(StageOf(line)).Forget(); break;
        }
    }

    private CharacterEntity Target(CheatLine line) => Selected ?? throw line.Wants("a unit: click the ground at its feet");

    private void PrintHelp() => PrintConsole(
        string.Join('\n', CheatLine.Commands.Chunk(NamesInAHelpLine).Select(names => string.Concat(names.Select(name => $"{name},")))));

    /// <summary>
    /// Without a number the overlay is switched over; 1 shows it and another number hides it.
    /// Nothing happens while no overlay is registered.
    /// </summary>
    private static void SwitchOverlay(int? value)
    {
        if (DebugSkillOperation.Instance is { } overlay)
            overlay.showDebug = value is null ? !overlay.showDebug : value == 1;
    }

    /// <summary>
    /// One argument applies the effect with its own duration, and a second replaces that duration.
    /// Three or more end with a message and leave the unit untouched.
    /// </summary>
    private void ApplyEffect(CheatLine line)
    {
        var unit = Target(line);

        if (line.Arguments.Length > 2)
        {
            line.Require(0, "an id");
            PrintConsole("An effect's operation value cannot be changed, so nothing was applied.");
            return;
        }

        // Asks for a clone, since the duration in its data may be overwritten a few lines down.
        var effect = SkillEffectBasicDataContainer.Create(line.RequireId(0, "an effect", Tables.SkillEffectBasicTable.Keys), isClone: true);
        Log.Info($"effect {effect.data.id}");

        if (line.Arguments.Length > 1)
            effect.data.duration = line.Require(1, "the duration in milliseconds");

        // Start and end enclose the operation, so that its records stand under a title that names
        // the cheat. A unit without a trace skips both, and the effect is still applied.
        unit.Trace?.StartContext($"[Effect] id:{effect.data.id} name:{effect.data.name} cheat");
        Afflict(unit, effect);
        unit.Trace?.EndContext();
        unit.DoAfterGroupOperationProcess();
    }

    /// <summary>
    /// The same unit fills both unit parameters, so an effect needs no second unit.
    /// </summary>
    private static void Afflict(CharacterEntity unit, SkillEffectBasicDataContainer effect) =>
        CharacterEntity._ProcessEffectOperation(null, effect, unit, unit);

    /// <summary>
    /// Built in code, so the command needs no table row. Counted in milliseconds, as the effect
    /// command does, its duration of 10,000 is ten seconds.
    /// </summary>
    private static SkillEffectBasicDataContainer TestBuff() => new(
        new SkillEffectBasicTableData
        {
            id = 999_999_999, group_id = 100_000_000, name = "Test", level = 1, effect_rate = 10_000,
            buff = SKILL_EFFECT_DATA_BUFF_TYPE.Buff, sub_buff = 1, same_group = 100_000_000, duration = 10_000, interval = 1000,
        },
        new SingleOperationTableData
        {
            target = SKILL_DATA_OPERATION_TARGET_TYPE.self, judgement = SKILL_DATA_OPERATION_JUDGEMENT_TYPE.always,
            operation = SKILL_DATA_OPERATION_TYPE.direct, operation_key = "skill_damage_per", operation_value = 10_000,
        });

    private void Summon(CheatLine line)
    {
        var id = line.RequireId(0, "a monster", Tables.MonsterBasicTable.Keys);
        var (level, count) = (line.Require(1, "a level after the id"), line.Number(2) ?? 1);

        // Checked before the loop, so a refused line creates no monster. A count that was left out
        // is 1 by now.
        if (level is < 1 or > HighestSummonedLevel || count is < 1 or > MostSummoned)
            throw line.Wants($"a level from 1 to {HighestSummonedLevel}, and 1 to {MostSummoned} monsters");

        Log.Info($"summon {id} {level} {count}");

        for (; count > 0; count--)
        {
            // The offset lies in a flat circle, scaled by SummonRadius, and its Y becomes the
            // ground's Z: with the touched point at (10, 0, 5), an offset of (1, -1) places the
            // monster at (11, 0, 4).
            var (monster, offset) = (Battle.CreateMonster(id, level, SideType.Enemy), Dice.Rules.InsideCircle() * SummonRadius);

            monster.Object.Position = new Vector3(worldPos.X + offset.X, 0, worldPos.Z + offset.Y);
            monster.Object.Yaw = Angles.YawOf(-Vector3.UnitZ);
            monster.boid.SyncTransformRotToBoid();
            // Position and yaw must be set by now, for the destination lies MarchingDistance ahead
            // of where the monster stands and faces.
            monster.ai.SetDestination(monster.Position + monster.Object.Forward * RuntimeSpawn.MarchingDistance);
            monster.PreserveCurrentPosition();
            monster.SetAlreadySpawned();
            RuntimeSpawn.AwakeMonster(monster);
        }
    }

    // The first time there is nothing to see yet: only from then on does the last grading outlive its battle.
    private void PrintGrading()
    {
        var grading = (BattleFormulaDebugRuntime.singleton ?? new SceneObject("Grading").Add<BattleFormulaDebugRuntime>()).dataPackage;
        object[] steps = [grading, grading.battleScoreInput, grading.data1, grading.data2, grading.data3, grading.battleRateActorStatRate];

        PrintConsole(grading.isChanged
            ? string.Join('\n', steps.Select(step => step.ReportAllProperties(singleLine: true)))
            : "The next grading will be kept. Finish a battle, and ask again in the one after it.");
    }

    private void UseSkill(CheatLine line)
    {
        var (unit, id) = (Target(line), line.RequireId(0, "a skill", Tables.SkillDataBasicTable.Keys));
        // The target comes from the skill with which the unit is chasing somebody, or else from
        // the one it is performing; with neither, the command is refused.
        var target = unit.CurrentActiveSkillUsedForPursueTarget?.skillPursueingTarget
            ?? unit.CurrentActiveSkillWhichPerformingNow?.skillExecuteTarget;

        if (target == null)
            throw line.Wants("a unit that is chasing or attacking somebody");

        if (!unit.PerformGuestSkill(SkillDataBasicContainer.Create(id, skillLevel: 1), target))
            throw line.Wants("a skill that this unit has a move for: it cannot strike with one that is thrown, nor throw any other");
    }

    private static void Kill(CharacterEntity unit)
    {
        // The kill commands may meet units that are dead or dying already, and SetDeath is not to
        // run for them again.
        if (unit.deathChk != CharacterEntity.DeathState.NotDead)
            return;

        unit.CurrentHP = 0;
        unit.SetDeath(isFromKnockbackDeath: false);
    }

    private static void ReadyPersona(CharacterEntity unit) => Array.ForEach(unit.activeSkillArr, skill => skill.remainingCoolTime = 0);

    private static void Empower(CharacterEntity unit)
    {
        unit.statContainer.AddPermanentFFactorValue(FunctionFactorType.atk_power_int, SuperPower);
        unit.statContainer.AddPermanentFFactorValue(FunctionFactorType.def_power_int, SuperPower);
    }

    private static void ActorPlay(CheatLine line)
    {
        // Gathers the heroes that have the clip; the others keep their own animation. A missing
        // name, or a clip that no hero has, leads to a refusal that lists the clips of the heroes'
        // models.
        if (line.Arguments is not [var clip, ..] || Battle.HeroList.FindAll(hero => hero.Acp.HasAnim(clip)) is not [_, ..] actors)
        {
            var clips = Battle.HeroList.SelectMany(hero => hero.Look.Figure.Model!.Clips.Keys).Distinct();
            throw line.Wants($"the name of a clip: {string.Join(", ", clips)}");
        }

        foreach (var hero in actors)
        {
            hero.SetToActorAnimationMode();
            hero.Acp.Play(clip, AnimClipWrapMode.Loop);
        }
    }

    /// <summary>
    /// The command calls this for the whole hero list, so it also runs for heroes that ActorPlay
    /// passed over.
    /// </summary>
    private static void ActorResume(CharacterEntity hero)
    {
        hero.Acp.Stop();
        hero.ResumeActorAnimationMode();
    }
}
