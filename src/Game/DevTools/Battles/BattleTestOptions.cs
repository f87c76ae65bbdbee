namespace Kav.DevTools.Battles;

internal sealed record BattleTestOption() : StartOption(
    "battle-test", "[STAGE]",
    "Fights without a server: a stage, or what content/scenes/BattleTestScene.xml places. P with I freezes it, G explains it.")
{
    public override void Apply(Launch launch, string value)
    {
        Tables.LoadPackaged();
        int? stageId = value.Length > 0 ? StageOption.Find(value) : null;

        launch.Start = () =>
        {
            CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;
            BattleStageTestEnvironment.Open(environment => environment.stageID = stageId ?? environment.stageID);
        };
    }
}

internal sealed record StatDumpOption() : StartOption(
    "stat-dump", "[HEROES/PERSONAS/MOBS]", "writes the stats of these ids (1,2/3/4), or of all, at every level into statData.", "data")
{
    public override void Apply(Launch launch, string value) => launch.Headless = () =>
    {
        Tables.LoadPackaged();

        ActorBasicTable[] tables = [Tables.HeroBasicTable, Tables.PersonaBasicTable, Tables.MonsterBasicTable];
        var lists = value.Length > 0 ? value.Replace(',', ' ').Split('/') : Array.ConvertAll(tables, all => string.Join(' ', all.Keys));

        if (lists is not [var heroes, var personas, var mobs])
            throw new FormatException("--stat-dump needs three lists between slashes, of which any may be empty.");

        var count = new BattleStageTestEnvironment { heroIDStr = heroes, personaIDStr = personas, mobIDStr = mobs }.DoDataPull();
        Console.WriteLine($"{count} files are in {DataFolder.Current.PathOf(BattleStageTestEnvironment.DumpFolder)}.");
        return 0;
    };
}
