using Kav.Battle.Rules;

namespace Kav.Battle.Units;

// For a developer who wants to read in the log what one unit does, or to try a skill on it.
public sealed partial class CharacterEntity
{
    private const int DeepestTab = 4;

    /// <summary>Logs the targets that the unit chooses and the skills that it starts.</summary>
    public bool isDebug;

    /// <summary>Logs whom the unit's skills consider and take, and each operation and effect that they cause.</summary>
    public bool isDebugOperation;

    private RuntimeSkill? _guestSkill;

    /// <summary>Logs the unit's trace as it is written; switching it on gives the unit a trace.</summary>
    public bool isDebugContext
    {
        get => Trace is { IsLogged: true };
        set => (value ? Trace ??= new() : Trace)?.IsLogged = value;
    }

    /// <summary>
    /// Writes to the log. Null unless <see cref="isDebug"/> is set, so that <c>Debug?.Invoke</c> makes no text otherwise.
    /// </summary>
    internal Action<string>? Debug => isDebug ? Log.Info : null;

    /// <summary>The same for <see cref="isDebugOperation"/>.</summary>
    internal Action<string>? DebugOperation => isDebugOperation ? Log.Info : null;

    /// <summary>What sets a line of the log in, so that it stands below the operation that brought it.</summary>
    public static string TAB(int counter) => counter is > 0 and <= DeepestTab ? new string('\t', counter) : "";

    /// <summary>Performs any skill of the table. One that the unit does not know borrows the clip of its most special fitting move.</summary>
    /// <returns>False if no move fits: only one that shoots can carry a skill that is thrown.</returns>
    public bool PerformGuestSkill(SkillDataBasicContainer skill, CharacterEntity target)
    {
        var moves = SkillMove.AllOf(baseDataContainer).ToList();

        if ((moves.Find(move => move.Skill.basicData.id == skill.basicData.id) ?? moves.FindLast(Fits)) is not { } lender)
            return false;

        _guestSkill = new RuntimeSkill(this, skill) { animatorTriggerName = lender.State };
        PerformRuntimeSkill(_guestSkill, target, lookAtTarget: true, shouldDoSkillIndicator: true);
        return true;

        bool Fits(SkillMove move) => (ce.GetAnimationClipInfo(move.Clip)?.eventInfo ?? []).Select(due => due.Param).OfType<HitEventInfo>()
            .All(hit => skill.skillHitEventDic.GetValueOrDefault(hit.index, []).TrueForAll(operation => FaultOf(operation, hit) is null));
    }

    private RuntimeSkill? GuestSkillIn(string stateName) =>
        _guestSkill == CurrentActiveSkillWhichPerformingNow && _guestSkill?.animatorTriggerName == stateName ? _guestSkill : null;
}
