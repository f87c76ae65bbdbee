namespace Kav.Battle.Scene;

/// <summary>Lends out the marks on the ground that show where a skill will land.</summary>
public sealed partial class SkillIndicatorFactory : Component
{
    private ObjectPool<SkillIndicatorUINew> _idle = null!;

    public static SkillIndicatorFactory Instance => BattleService<SkillIndicatorFactory>.Instance!;

    /// <summary>Lends the mark of a skill that hurts: a monster's warning, or, above the dark layer, the player's aim.</summary>
    public SkillIndicatorUINew Get(bool isTransparentLayer) =>
        Lend(isTransparentLayer, isTransparentLayer ? BattlePalette.Aim : BattlePalette.Warning);

    /// <summary>Lends the mark of a skill that helps.</summary>
    public SkillIndicatorUINew GetAlly(bool isTransparentLayer) => Lend(isTransparentLayer, BattlePalette.Heal);

    public void Return(SkillIndicatorUINew indicator)
    {
        if (indicator != null && !_idle.Return(indicator))
            Log.Error("Duplicate return skillIndicator");
    }

    protected override void OnCreated()
    {
        BattleService<SkillIndicatorFactory>.Instance = this;
        _idle = new(() => new SceneObject("SkillIndicator", Object, active: false).Add<SkillIndicatorUINew>());
    }

    private SkillIndicatorUINew Lend(bool raised, Color color)
    {
        var indicator = _idle.Take();
        indicator.Object.SetActive(true);
        indicator.Object.Layer = raised ? Layers.TransparentFX : Layers.Default;
        indicator.Reset(color);
        return indicator;
    }
}
