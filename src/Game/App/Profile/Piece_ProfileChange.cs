namespace Kav.App;

/// <summary>Lets the captain choose a hero's face: those aboard first, the others locked.</summary>
public sealed class Piece_ProfileChange : UiPiece
{
    public const string Key = "piece_profilechange";

    private static readonly Vector2 WindowSize = new(1450, 750);

    private readonly CompositeDisposable _clicks = [];
    private Image tex_normalHeroThumb = null!;
    private Label txt_Name = null!;
    private Label txt_Hero = null!;
    [Child("stm_Hero")] private SceneObject heroCell = null!;
    private CProfileHeroCellPresenter? selectItem;

    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>Whether it has a window of its own. There the heroes keep the table's order, and a locked one says nothing.</summary>
    private bool StandsAlone => parentPanel is ProfileForm;

    public static void Open() => ProfileDialog.Open("LOBBY_PROFILE_POPUP_TITLE", WindowSize, Key, new Data_PieceProfileChange());

    public override void SetData(ISetData data)
    {
        txt_Name.Text = User.Nickname;

        // An account can have a picture that is no hero's, and then no cell is marked below.
        (tex_normalHeroThumb.Picture, txt_Hero.Text, selectItem) = (ProfileDialog.Portrait(User.Photourl), "", null);
        _clicks.Clear();
        Template.Repeat(heroCell, Tables.HeroBasicTable.Values.OrderByDescending(hero => !StandsAlone && IsOwned(hero)), CreateHeroCell);
    }

    protected override void OnCreated() => _clicks.AddTo(this);

    private static bool IsOwned(ActorBasicTableData hero) => User.HasUserHeroByCharId(hero.actor_id);

    private void CreateHeroCell(SceneObject copy, ActorBasicTableData hero)
    {
        var cell = copy.GetOrAdd<CProfileHeroCellPresenter>();

        cell.Setup(hero);
        _clicks.Add(cell.ObserveClickCell().Subscribe(OnClickCell));
        cell.SetLock(!IsOwned(hero));
        copy.InChildren<Button>()!.Interactable = IsOwned(hero) || !StandsAlone;
        cell.SetSelect(false);

        if (hero.icon == User.Photourl)
            Select(cell);
    }

    private void OnClickCell(CProfileHeroCellPresenter cell)
    {
        if (IsOwned(cell.heroData))
        {
            Select(cell);
            ProfileDialog.Allow(this, () => Confirm(cell.heroData).Forget());
        }
        else if (!StandsAlone)
        {
            UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SYSMSG_HERO_DONHAVE_ERROR"));
        }
    }

    private void Select(CProfileHeroCellPresenter cell)
    {
        if (selectItem != null)
            selectItem.SetSelect(false);

        selectItem = cell;
        cell.SetSelect(true);
        tex_normalHeroThumb.Picture = ProfileDialog.Portrait(cell.heroData.icon);
        txt_Hero.Text = cell.heroData.name;
    }

    private async Task Confirm(ActorBasicTableData hero)
    {
        using var busy = EventSystemScope.Lock();

        if (await CGameNetwork.Instance.Send(new CSetProfileImgProtocolParameter { profile_id = hero.actor_id }) is { } reply)
            User.SetPhotourl((Tables.HeroBasicTable[reply.profile_id] ?? hero).icon);

        ProfileDialog.Close(this);
    }
}

public sealed class Data_PieceProfileChange : ISetData;
