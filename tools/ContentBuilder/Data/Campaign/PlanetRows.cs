using ContentBuilder.Data.Cast;
using ContentBuilder.Data.Text;

namespace ContentBuilder.Data.Campaign;

/// <summary>One planet with its stages, their order and their rewards.</summary>
internal sealed class PlanetRows(TableSet set, YamlValue planet)
{
    private const int NoStage = -1;

    private static readonly string[] StageKeys =
    [
        "id", "number", "title", "summary", "kind", "heroes", "monsters", "waves", "goal", "squad", "seconds",
        "after", "by_mission", "gives", "embers", "crack", "scanner", "adventure", "arena",
    ];

    private readonly YamlValue _common = set.Source("stages");
    private readonly int _id = planet["id"].Int();
    private readonly List<YamlValue> _stages = [.. planet["stages"].Items.Select(stage => stage.Only(StageKeys))];

    private int Number => _id % 100;

    public static void Add(TableSet set)
    {
        foreach (var file in set.Content.Files("campaign", "*.yaml"))
            new PlanetRows(set, file.Yaml).AddPlanet();
    }

    public static YamlValue StageNumbered(YamlValue planet, YamlValue number) =>
        planet["stages"].Items.FirstOrDefault(stage => stage["number"].Text() == number.Text())
        ?? throw number.Error($"This planet has no stage {number}.");

    private static CAMPAIGN_STAGE_TYPE_13 KindOf(YamlValue stage) =>
        stage["kind"].Enum<CAMPAIGN_STAGE_TYPE_13>(CAMPAIGN_STAGE_TYPE_13.NORMAL);

    private void AddPlanet()
    {
        var name = planet["name"].Text();

        set.Add(planet, new CampaignSpace13Data { space_id = _id, title = name, demand_ge = planet["embers_needed"].Int(), opened = true });
        set.Add(planet, new CampaignEpisode13Data { episode_id = Number, space_id = _id, title = planet["chapter"].Text() });

        if (planet.Has("locked"))
            StringRows.Add(set, $"SPACE_LOCKED_{_id}_TEXT", planet["locked"]);

        foreach (var (index, stage) in _stages.Index())
        {
            var row = AddStage(stage, index);
            var battles = new BattleRows(set, $"monster_spawn_{Number:000}", stage["arena"].Text(row.theme_id));

            StringRows.Add(set, $"EPIC_SUMMERY_{row.stage_id}", stage["summary"]);

            if (stage.Has("adventure"))
            {
                new AdventureRows(set, stage["adventure"], row).Add(battles);
            }
            else
            {
                battles.Add(stage);
                AddStarRewards(stage, index);
            }

            if (stage.Has("embers"))
                AddEverwick(stage, row);
        }

        new MapObjectRows(set, planet, Number).Add();
    }

    private CampaignStage13Data AddStage(YamlValue stage, int index)
    {
        var id = stage["id"].Int();
        var following = _stages.Where((_, other) => IdBefore(other) == id).ToList();
        var isLong = stage["waves"].Text("").Contains('!') || KindOf(stage) == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE;
        var behindTheCrack = _stages.Take(index).Any(earlier => earlier.Has("crack"));
        var level = stage["heroes"].Int();
        var power = _common["power"].At(level) * stage["squad"].Int(Limits.SquadSize) * ActorRows.Growth(set, level);

        var row = new CampaignStage13Data
        {
            stage_id = id,
            next_id = following.Count > 0 ? [.. following.Select(next => next["id"].Int())] : [NoStage],
            next_hide = following.All(next => KindOf(next) == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE) ? 1 : 0,
            before_id = [IdBefore(index)],
            before_condition = [stage["by_mission"].Int(0)],
            stage_type = KindOf(stage),
            end_stage = stage.Has("crack") ? 1 : 0,
            difficulty = KindOf(stage) == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE,
            title = stage["title"].Text(),
            title3 = stage["number"].Text(),
            space_id = _id,
            episode_id = Number,
            demand_bp = stage["goal"].Text("") == "story" ? 0 : Amounts.Whole(power),
            limit_time = stage["seconds"].Int(_common["seconds"][isLong ? "boss" : "plain"].Int()),
            theme_id = (behindTheCrack ? planet["arenas"].Items[^1] : planet["arenas"].Items[0]).Text(),
        };

        set.Add(stage, row);
        return row;
    }

    /// <summary>The stage that opens this one: the one that it names, or else the last before it on the road.</summary>
    private int IdBefore(int index) =>
        _stages[index].Has("after")
            ? StageNumbered(planet, _stages[index]["after"])["id"].Int()
            : _stages.Take(index).LastOrDefault(earlier => KindOf(earlier) != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE)?["id"].Int() ?? NoStage;

    private void AddStarRewards(YamlValue stage, int index)
    {
        var stars = _common["stars"];
        var third = stars["third_in_turn"].Members;
        var goal = KindOf(stage) == CAMPAIGN_STAGE_TYPE_13.GOAL ? _common["goal"].Members : [];

        AddRewards(stage, CAMPAIGN_REWARD_CATEGORY_13.NORMAL1,
        [
            .. stars["first"].Members.Select(ByLevel),
            .. goal.Select(curve => Reward.Of(set, curve.Key, curve.At(Number), curve)),
            .. stage["gives"].Items.Select(gift => Reward.Read(set, gift)),
        ]);

        AddRewards(stage, CAMPAIGN_REWARD_CATEGORY_13.NORMAL2, stars["second"].Members.Select(ByLevel));
        AddRewards(stage, CAMPAIGN_REWARD_CATEGORY_13.NORMAL3, [ByLevel(third[index % third.Count])]);

        // The bubble on the map promises a hero if the stage gives one, and else what the third star pays.
        var rewards = set.Rows<CampaignStageReward13Data>().Where(row => row.stage_id == stage["id"].Int()).ToList();
        (rewards.Find(row => row.reward_type == USER_RESOURCE_TYPE_12.Hero) ?? rewards[^1]).is_tooltip = true;

        Reward ByLevel(YamlValue curve) => Reward.Of(set, curve.Key, curve.At(stage["heroes"].Int()), curve);
    }

    private void AddRewards(YamlValue stage, CAMPAIGN_REWARD_CATEGORY_13 category, IEnumerable<Reward> rewards)
    {
        foreach (var (seq, reward) in rewards.GroupBy(reward => (reward.Type, reward.Id)).Index())
            set.Add(stage, (reward.First() with { Count = reward.Sum(part => part.Count) }).ForStage(stage["id"].Int(), category, seq));
    }

    private void AddEverwick(YamlValue stage, CampaignStage13Data row) => set.Add(stage["embers"], new CampaignInfinityGadget13Data
    {
        ig_id = row.stage_id,
        name = string.Format(_common["everwick"].Text(), row.title),
        space_id = _id,
        seq = set.Rows<CampaignInfinityGadget13Data>().Count(gadget => gadget.space_id == _id) + 1,
        ge = stage["embers"].Int(),
        stage_id = row.stage_id,
    });
}
