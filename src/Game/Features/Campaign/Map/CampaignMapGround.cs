using Kav.Sound;

namespace Kav.Features.Campaign;

/// <summary>A planet's scrolling landscape. It makes the map's slots on the spots of its land picture, and paves the road.</summary>
public sealed class CampaignMapGround : Component
{
    private const float SkySpeed = 0.35f;
    private const float FrontSpeed = 1.2f;
    private const float StepSpacing = 46;
    private const float PlateReach = 84;
    private const float SecondsPerStep = 0.07f;

    private readonly Dictionary<int, List<Image>> _stepsTo = [];
    private Image tex_Land = null!;
    private UiRect tex_Sky = null!;
    private UiRect tex_Front = null!;
    private SceneObject tex_Lamp = null!;
    private SceneObject trs_AllStages = null!;
    private SceneObject trs_tutorial_dim = null!;
    private SceneObject stm_Step = null!;
    private bool _isLampLit;

    public ScrollView Scroll => field ??= Object.Get<ScrollView>()!;

    public SceneObject? LockSlot => trs_AllStages.Find("trs_lock");

    public SceneObject TutorialDim => trs_tutorial_dim;

    public SceneObject? StageSlot(int number) => trs_AllStages.Find($"trs_stage_{number}");

    public SceneObject? ObjectSlot(int block) => trs_AllStages.Find($"trs_object_{block}");

    /// <summary>Which spot of a planet's land each of its objects stands on.</summary>
    public static IEnumerable<(CampaignMapObject13Data Row, string Spot)> SpotsOf(IEnumerable<CampaignMapObject13Data> planetsObjects)
    {
        var (torches, scanners) = (0, 0);

        foreach (var row in planetsObjects.DistinctBy(row => row.map_block_no))
        {
            yield return (row, row.type switch
            {
                CAMPAIGN_MAP_OBJECT_TYPE_13.TORCH => $"torch{++torches}",
                CAMPAIGN_MAP_OBJECT_TYPE_13.CRACK_IN_SPACETIME => "crack",
                CAMPAIGN_MAP_OBJECT_TYPE_13.SCANNER_UNIT => $"scanner{++scanners}",
                _ => "embers",
            });
        }
    }

    public void Setup(CampaignStageModel planet)
    {
        var stages = Tables.CampaignStageTable13.FindBySpaceId(planet.SpaceId);

        foreach (var (index, stage) in stages.Index())
            AddSlot($"trs_stage_{index + 1}", stage.title3);

        foreach (var (row, spot) in SpotsOf(Tables.CampaignMapObjectTable13.FindBySpaceId(planet.SpaceId)))
            AddSlot($"trs_object_{row.map_block_no}", spot);

        AddSlot("trs_lock", "crack");
        trs_tutorial_dim.SetAsLastSibling();
        Pave([.. stages.Where(stage => stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE && SpotOf(stage.title3) is not null)]);

        _isLampLit = planet.CampaignStages.Values
            .Any(stage => stage is { stageType: CAMPAIGN_STAGE_TYPE_13.GOAL, state: CampaignStageInfo.BlockState.CLEAR });
    }

    /// <summary>Turns the steps before a stage gold; one after the other if the player is watching.</summary>
    public void LightRoadTo(int stageId, bool isSeen)
    {
        foreach (var (index, step) in _stepsTo.GetValueOrDefault(stageId, []).Index())
        {
            step.Show("map/step_on");

            if (isSeen)
                step.Object.Get<UiClips>()!.Play(ClipSet.Appear, index * SecondsPerStep);
        }
    }

    /// <summary>Lights the great lamp at the road's end, if the planet's goal has been won.</summary>
    public void ShowLamp(bool isSeen)
    {
        if (!_isLampLit || tex_Lamp.ActiveSelf)
            return;

        tex_Lamp.SetActive(true);

        if (isSeen)
            Sounds.Play("lamp.great");
    }

    protected override void OnCreated()
    {
        var sky = tex_Sky.SizeDelta;

        // The land is painted as high as the core, and grows with a squarer canvas. In a wide one, where little is left to scroll, the sky
        // grows too, or it would end before the land does.
        Canvas.Shapes.Subscribe(shape =>
        {
            var growth = shape.Height / Canvas.Core.Height;

            Object.LocalScale = new Vector3(growth, growth, 1);
            Scroll.Rect.Pin(new Vector2(0.5f), Vector2.Zero, shape.Size / growth);
            tex_Sky.SizeDelta = sky * Math.Max(1, shape.Width / Canvas.Core.Width);
        }).AddTo(this);
    }

    // The layers are children of the content, which carries them along at speed 1.
    protected override void OnLateUpdate()
    {
        var offset = (float)Scroll.Offset;

        tex_Sky.AnchoredPosition = new Vector2(offset * (1 - SkySpeed), 0);
        tex_Front.AnchoredPosition = new Vector2(offset * (1 - FrontSpeed), 0);
    }

    /// <summary>A spot of the land, measured from its top right corner with y up.</summary>
    private Vector2? SpotOf(string name) =>
        tex_Land.Picture!.Spots.TryGetValue(name, out var spot) ? new Vector2(spot.X - tex_Land.Picture.Size.X, -spot.Y) : null;

    private void AddSlot(string name, string spotName)
    {
        if (SpotOf(spotName) is { } spot)
            UiRect.Create(name, trs_AllStages).Pin(new Vector2(0.5f), spot, Vector2.Zero);
    }

    private void Pave(List<CampaignStage13Data> road)
    {
        for (var index = 1; index < road.Count; index++)
        {
            var (from, to) = (At(index - 1), At(index));
            var length = Vector2.Distance(from, to);
            var count = (int)((length - 2 * PlateReach) / StepSpacing) + 1;
            var steps = _stepsTo[road[index].stage_id] = [];

            for (var number = 0; number < count; number++)
            {
                var step = Template.Copy<Image>(stm_Step);
                var share = 0.5f + (number - (count - 1) / 2f) * StepSpacing / length;

                step.Rect.AnchoredPosition = Vectors.OnCurve(At(index - 2), from, to, At(index + 1), share);
                steps.Add(step);
            }
        }

        Vector2 At(int index) => SpotOf(road[Math.Clamp(index, 0, road.Count - 1)].title3)!.Value;
    }
}
