using Engine.Assets;
using Kav.Assets.Data;
using Kav.Battle.Scene;
using Kav.Battle.Units.Steering;
using Kav.Framework.Json;

namespace Kav.Battle.Units.Tactics;

public enum StrategyTemplateType { StartingPoint, CenterLeft, CenterFront, CenterRight, InwardArc, Max }

/// <summary>
/// The five formations that the player can order. The first lies where the heroes began; the others move with their front line.
/// </summary>
public sealed class StrategyTemplate : Component, IGizmoSource
{
    public const string Address = "battle/formations";

    /// <summary>The front line is never taken to be nearer to the rear wall, so that every formation has room.</summary>
    private const float RoomBehind = 13;

    private const float HalfLine = 20;

    private Formation[] _formations = [];
    private PlaceMark[] _marks = [];
    private float _startZ;
    private float heroesCenterZ;
    private float minZ;

    public static StrategyTemplate Instance => BattleService<StrategyTemplate>.Instance!;

    /// <summary>Whether the places of the formation chosen last are marked on the ground.</summary>
    public bool Visible
    {
        get => _marks[0].Object.ActiveSelf;
        set => Array.ForEach(_marks, mark => mark.Object.SetActive(value));
    }

    /// <summary>Whether a shown formation has its places marked, or only the arrows that lead there.</summary>
    public bool DataVisible
    {
        set => Array.ForEach(_marks, mark => mark.ShowsSpot = value);
    }

    /// <summary>Works the formations out, once the walls stand and the heroes' places are known.</summary>
    public void Init()
    {
        var places = BattleManager.Instance.HeroSpawnPosDic;

        _startZ = places.Count > 0
            ? places.Values.Average(place => place.Z)
            : throw new InvalidOperationException("ERR no hero stands on the field yet");

        minZ = BattleAreaRestriction.Instance.WallRayCast(Vector3.Zero, -Vector3.UnitZ).Z + RoomBehind;
        heroesCenterZ = MathF.Max(_startZ, minZ);
    }

    public void ShowOnly(StrategyTemplateType type)
    {
        Visible = true;

        foreach (var (slot, place) in GetPositions(type).Index())
        {
            var hero = BattleManager.Instance.HeroBySlotList.ElementAtOrDefault(slot);
            _marks[slot].Show(place, from: hero is { IsAlive: true } ? hero.Position : place);
        }
    }

    public Vector3 GetBasePosition(StrategyTemplateType type) => type == StrategyTemplateType.StartingPoint
        ? Vector3.UnitZ * _startZ
        : Vector3.UnitZ * heroesCenterZ + OnGround(_formations[(int)type].Centre);

    /// <summary>One place for each slot of the squad, all of them inside the field.</summary>
    public Vector3[] GetPositions(StrategyTemplateType type) => Array.ConvertAll(
        _formations[(int)type].Places,
        place => BattleAreaRestriction.Instance.GetAdjustedPosFromCenter(GetBasePosition(type) + OnGround(place)));

    /// <summary>A formation's places for a small picture of it: around the middle, and shifted the way that the formation lies.</summary>
    public IEnumerable<Vector3> SketchOf(StrategyTemplateType type) =>
        _formations[(int)type].Places.Select(place => OnGround(place + _formations[(int)type].Centre / 2));

    /// <summary>The middle of the front line, and how far back it may go.</summary>
    public void DrawGizmos(CommandBasedGizmos gizmos)
    {
        gizmos.DrawLine(new Vector3(-HalfLine, 0, minZ), new Vector3(HalfLine, 0, minZ), BattlePalette.Buff);
        gizmos.DrawSphere(Vector3.UnitZ * heroesCenterZ, radius: 0.5f, BattlePalette.Buff);
    }

    protected override void OnCreated()
    {
        BattleService<StrategyTemplate>.Instance = this;
        _formations = AssetStore.Current.Load<Formation[]>(Address);

        _marks = Array.ConvertAll(_formations[0].Places, _ => new SceneObject("Place", Object, active: false).Add<PlaceMark>());
    }

    protected override void OnLateStep()
    {
        if (BattleManager.Instance is not { State: BattleManager.GameState.Playing } battle)
            return;

        var (sum, living) = (0f, 0);

        foreach (var hero in battle.HeroBySlotList)
        {
            if (hero is { IsAlive: true })
                (sum, living) = (sum + hero.Position.Z, living + 1);
        }

        if (living > 0)
            heroesCenterZ = MathF.Max(sum / living, minZ);
    }

    private static Vector3 OnGround(Vector2 point) => new(point.X, 0, point.Y);
}

/// <summary>Where a formation lies from the middle of the front line, and its five places from there.</summary>
public sealed record Formation(Vector2 Centre, Vector2[] Places);

internal sealed class FormationReader : RecordReader<Formation[]>
{
    public override Formation[] Read(AssetData data) => GameJson.Deserialize<Formation[]>(data.Text)!;
}
