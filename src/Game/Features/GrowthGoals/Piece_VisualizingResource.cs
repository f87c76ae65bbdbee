using Kav.Features.Lobby;

namespace Kav.Features.GrowthGoals;

/// <summary>The summary of what the player's resources allow, with a way to the lab, the fabricator and the collection map.</summary>
public sealed class Piece_VisualizingResource : UiPiece
{
    public const string Key = "piece_visualizingresource";

    private static readonly Vector2 Size = new(1350, 850);

    private Label txt_HeroDesc = null!;
    private Button btn_Hero = null!;
    private Label txt_HeroBtn = null!;
    private SceneObject trs_Empty_Hero = null!;
    private Image tex_Thumb_Hero = null!;
    private Label txt_HeroName = null!;

    private Label txt_SoulDesc = null!;
    private Label txt_SkillDesc = null!;
    private Button btn_Soul = null!;
    private Label txt_SounBtn = null!;
    private SceneObject trs_Empty_Soul = null!;
    private Image tex_Thumb_Persona = null!;
    private Label txt_SoulName = null!;

    private Label txt_Soul = null!;
    private Label txt_Gear = null!;
    private Button btn_Fabricator = null!;

    private Label txt_TicketDesc = null!;
    private Button btn_CollectionMap = null!;

    public static void Open(Data_PieceVisualizingResource goals) => UiManager.Instance.DisplayDialogWithPiece(new()
    {
        windowSize = Size,
        str_PieceName = Key,
        pieceData = goals,
        mb_BtnInfos = [new ButtonInfo(Words.Of("SCAN_VISUAL_RESULT_CLOSE")) { isQuiet = true }],
    });

    public override void SetData(ISetData data)
    {
        if (data is not Data_PieceVisualizingResource goals)
            return;

        ShowHeroes(Owned(goals.heroList));
        ShowPersonas(Owned(goals.soulLvUpList), Owned(goals.soulSkillUpList));
        ShowDraws(goals.soulProduce?.qty ?? 0, goals.heroGearProduce?.qty ?? 0);
        ShowTickets(goals.ticketCount, goals.scannerName);
    }

    private static List<GrowthGoalLevelUpInfo> Owned(List<GrowthGoalLevelUpInfo>? goals) =>
        goals?.FindAll(goal => goal.FindActor() is not null) ?? [];

    /// <summary>Names the last affordable goal and counts the others; without one the line is hidden. Answers that goal.</summary>
    private static GrowthGoalLevelUpInfo? Describe(Label line, List<GrowthGoalLevelUpInfo> goals, string oneKey, string severalKey)
    {
        var affordable = goals.FindAll(goal => goal.isAvailable);
        var target = affordable.LastOrDefault();
        var key = affordable.Count > 1 ? severalKey : oneKey;

        Write(line, target is null ? null : Words.Of(key, target.FindActor()!.Name, affordable.Count - 1));
        return target;
    }

    private static void Write(Label line, string? text)
    {
        line.Text = text ?? "";
        line.Object.SetActive(text is not null);
    }

    private static void ShowFace(GrowthGoalLevelUpInfo? goal, Image face, Label name, SceneObject empty)
    {
        var actor = goal?.FindActor();

        (face.Picture, name.Text) = (actor?.Portrait, actor?.Name ?? "");
        face.Object.SetActive(actor is not null);
        empty.SetActive(actor is null);
    }

    private void ShowHeroes(List<GrowthGoalLevelUpInfo> heroes)
    {
        var target = Describe(txt_HeroDesc, heroes, "SCAN_VISUAL_RESULT_HERO_LVUP_1", "SCAN_VISUAL_RESULT_HERO_LVUP_2");
        var shown = target ?? heroes.FirstOrDefault();

        if (target is null)
            Write(txt_HeroDesc, Words.Of(shown is null ? "SCAN_VISUAL_RESULT_HERO_LVUP_NONE" : "SCAN_VISUAL_RESULT_HERO_LVUP_ING"));

        ShowFace(shown, tex_Thumb_Hero, txt_HeroName, trs_Empty_Hero);
        txt_HeroBtn.Text = Words.Of(shown is null ? "SCAN_VISUAL_RESULT_HERO_LVUP_NONE_BTN" : "SCAN_VISUAL_HERO_LVUP_BTN");
        OfferGrowth(btn_Hero, shown, SelectedIndex.Hero);
        btn_Hero.SetActive(shown is not null || CUserInfo.Instance.HasHeroToCall);
    }

    private void ShowPersonas(List<GrowthGoalLevelUpInfo> levels, List<GrowthGoalLevelUpInfo> skills)
    {
        var level = Describe(txt_SoulDesc, levels, "SCAN_VISUAL_RESULT_SOUL_LVUP_1", "SCAN_VISUAL_RESULT_SOUL_LVUP_2");
        var skill = Describe(txt_SkillDesc, skills, "SCAN_VISUAL_RESULT_SOUL_SKILL_LVUP_1", "SCAN_VISUAL_RESULT_SOUL_SKILL_LVUP_2");
        var shown = level ?? skill ?? levels.FirstOrDefault() ?? skills.FirstOrDefault();

        if (shown is not { isAvailable: true })
            Write(txt_SoulDesc, Words.Of(shown is null ? "SCAN_VISUAL_RESULT_SOUL_NONE" : "SCAN_VISUAL_RESULT_SOUL_ING"));

        ShowFace(shown, tex_Thumb_Persona, txt_SoulName, trs_Empty_Soul);
        txt_SounBtn.Text = Words.Of(shown is null ? "SCAN_VISUAL_RESULT_SOUL_LVUP_NONE_BTN" : "SCAN_VISUAL_HERO_LVUP_BTN");
        OfferGrowth(btn_Soul, shown, SelectedIndex.Persona1);

        // A draw brings somebody new, or the Echoes that a rank asks for. Who has the whole cast at its top needs neither.
        var personas = CUserInfo.Instance.UserPersonas;
        btn_Soul.SetActive(shown is not null || personas.Count < Tables.PersonaBasicTable.Count || personas.Any(one => !one.IsMaxLevel));
    }

    private void ShowDraws(long personas, long gears)
    {
        txt_Soul.Text = Words.Of(personas < 1 ? "SCAN_VISUAL_RESULT_FAB_SOUL_ING" : "SCAN_VISUAL_RESULT_FAB_SOUL_1", personas);
        txt_Gear.Text = Words.Of(
            CUserInfo.Instance.RoomForGear < 1 ? "SCAN_VISUAL_RESULT_FAB_GEAR_FULL"
            : gears < 1 ? "SCAN_VISUAL_RESULT_FAB_GEAR_ING" : "SCAN_VISUAL_RESULT_FAB_GEAR_1",
            gears);

        var way = GrowthGoalProduceInfo.WayTo(personas > 0 ? SelectedIndex.Persona1 : SelectedIndex.Equipment1);
        Offer(btn_Fabricator, (personas > 0 || gears > 0) && ScannerExits.IsOpen(ContentType.Capsule), () => ScannerExits.ToLobby(way));
    }

    private void ShowTickets(int count, string scanner)
    {
        txt_TicketDesc.Text = Words.Of(count < 1 ? "SCAN_VISUAL_RESULT_PORTAL_ING" : "SCAN_VISUAL_RESULT_PORTAL_1", scanner, count);

        Offer(btn_CollectionMap, count > 0, () =>
        {
            ScannerExits.ToCollection(hasNewTicket: false);
            CLogger.Log("click ticket");
        });
    }

    /// <summary>Leads to the goal in the lab; where nobody is left to grow, to the draw that brings somebody new.</summary>
    private void OfferGrowth(Button button, GrowthGoalLevelUpInfo? goal, SelectedIndex draw)
    {
        var way = goal?.WayToLab() ?? GrowthGoalProduceInfo.WayTo(draw);
        var isOpen = ScannerExits.IsOpen(ContentType.Lab) && ScannerExits.IsOpen(way.destContent);

        Offer(button, isOpen && goal is not { isAvailable: false }, () => ScannerExits.ToLobby(way));
    }

    private void Offer(Button button, bool isOpen, Action go)
    {
        button.Interactable = isOpen;

        button.Action = () =>
        {
            parentPanel?.OnHide();
            go();
        };
    }
}

/// <summary>The goals that the summary shows; a list that has not been worked out yet is null.</summary>
public sealed class Data_PieceVisualizingResource : ISetData
{
    public List<GrowthGoalLevelUpInfo>? heroList;
    public List<GrowthGoalLevelUpInfo>? soulLvUpList;
    public List<GrowthGoalLevelUpInfo>? soulSkillUpList;
    public GrowthGoalProduceInfo? soulProduce;
    public GrowthGoalProduceInfo? heroGearProduce;
    public int ticketCount;
    public string scannerName = "";
}
