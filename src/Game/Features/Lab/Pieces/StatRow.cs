using Engine.Animation;
using Kav.Features.Lab.Rules;

namespace Kav.Features.Lab;

/// <summary>One number of an actor, with room for a difference and, on some screens, for what the next level makes of it.</summary>
public sealed class StatRow : Component
{
    private const float RollSeconds = 0.35f;

    private Label txt_Number = null!;
    private Label txt_Change = null!;
    private Label? txt_Next = null!;

    public string Number
    {
        set
        {
            txt_Number.KillTweens();
            txt_Number.Text = value;
        }
    }

    /// <summary>A difference that stays until it is replaced.</summary>
    public string Change
    {
        set
        {
            txt_Change.Text = value;
            txt_Change.SetActive(value != "");
        }
    }

    /// <summary>The value at the next level; null at the top one.</summary>
    public string? Next
    {
        set
        {
            txt_Next?.Text = value ?? "";
            txt_Next?.Object.Parent!.SetActive(value is not null);
        }
    }

    /// <summary>Rolls the number from its old value to the new one, and shows the difference for a while.</summary>
    public void PlayChange(int before, int after)
    {
        Number = CMiscFunc.ChangeNumberToString(before);
        txt_Number.Count(before, after, RollSeconds, Clock.Unscaled, txt_Number.SetAmount);
        txt_Change.Text = StatChange.Text(before, after);
        CLabUtils.PlayEffect(Object.Get<Animator>()!, "Stat_LevelUp");
    }
}

/// <summary>Filling all rows of a screen at once.</summary>
public static class StatSheet
{
    public static void Show(this Dictionary<STAT_CATEGORY_TYPE, StatRow> rows, ActorStats stats)
    {
        foreach (var (category, row) in rows)
            row.Number = stats.Text(category);
    }

    /// <param name="basis">What the stats are held against; without one no difference is shown.</param>
    public static void Compare(
        this Dictionary<STAT_CATEGORY_TYPE, StatRow> rows, ActorStats? basis, ActorStats stats, Func<float, float, string> text)
    {
        foreach (var (category, row) in rows)
            row.Change = basis is { } before && category != STAT_CATEGORY_TYPE.TOTAL_POWER ? text(before[category], stats[category]) : "";
    }
}
