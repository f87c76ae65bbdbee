using Kav.Features.Lobby;
using Kav.Ui.Hud;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.DevTools.Samples;

/// <summary>The lobby just after the first three stages.</summary>
internal sealed class LobbySample : IScreenSample
{
    public string Key => "panel_lobbynew";

    public Task Open() => Enter();

    public static Task Enter()
    {
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        return CSceneModel.Current.Switching;
    }
}

/// <summary>The lobby of a player who has won nothing yet.</summary>
internal sealed class NewcomerLobbySample : IScreenSample
{
    public string Key => "lobby_newcomer";

    public Task Open()
    {
        OfflineSession.Cheat(server => server.Records.userClearedStageRepository.Clear());
        return LobbySample.Enter();
    }
}

/// <summary>The lobby far along the road, with a tank that is filling and one card that waits to be unlocked.</summary>
internal sealed class VeteranLobbySample : IScreenSample
{
    private const int StagesWon = 19;

    public string Key => "lobby_veteran";

    public async Task Open()
    {
        OfflineSession.WinUpTo(OfflineSession.OrdinaryStage(StagesWon));

        foreach (var seen in (CONTENT_BASE_TYPE[])[CONTENT_BASE_TYPE.LAB_RENEGADES, CONTENT_BASE_TYPE.SCANNER, CONTENT_BASE_TYPE.SHOP])
            await ContentManager.Instance.SendContentStatProtocol(seen);

        OfflineSession.Cheat(server =>
        {
            server.Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.Minerals, 120_000));
            server.Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, CUserInfo.Instance.Fuels.CurrentValue - 24));
        });

        await LobbySample.Enter();
    }
}

/// <summary>The top HUD as the fabricator wants it.</summary>
internal sealed class MainHudSample : IPreview
{
    public string Key => "panel_mainhud";

    public Task Open() => UiManager.Instance.SetHUDAsync(new Data_PanelMainHud
    {
        isBack = true,
        isHome = true,
        isOption = true,
        title = "Fabricator",
        contentType = ContentType.Capsule,
        resources = [SpecialPieces, EquipBoxes, Stars, Minerals],
    });
}

internal sealed class ResourceListSample() : ScreenSample("piece_resourcelist", () =>
    Piece_ResourceList.Open([.. Enum.GetValues<HUD_RESOURCE_TYPE>()]));

internal sealed class ScanEventSample() : ScreenSample("piece_scaneventopen", () =>
    CScanEventOpenPopup.Open(new CScanEventInfoPacket { event_id = 1, remain_time = 100_000 }, () => { }));

internal sealed class UncollectedRewardSample() : ScreenSample("piece_scaneventuncollectedreward", () =>
    CScanEventUncollectedRewardPopup.Open(120, () => { }));

/// <summary>The player's heroes and personas, each cell in another state.</summary>
internal sealed class ActorCellsSample : IPreview
{
    private static readonly Vector2 Pitch = new(220, -260);

    public string Key => "griditem_herocell";

    public Task Open()
    {
        var (heroes, personas) = (CUserInfo.Instance.UserHeroes, CUserInfo.Instance.UserPersonas);
        Cell<GridItem_HeroCell>(0, 0).SetData(new GridModel_HeroCell { heroVO = heroes[0] });
        Cell<GridItem_HeroCell>(1, 0).SetData(new GridModel_HeroCell { heroVO = heroes[1], isSelected = true });
        Cell<GridItem_HeroCell>(2, 0).SetData(new GridModel_HeroCell { heroVO = heroes[2], bulkupLevelUpHeroInfo = new() { level = 4 } });
        Cell<GridItem_HeroCell>(3, 0).SetData(new GridModel_HeroCell());

        foreach (var (column, persona) in personas.Index())
        {
            var cell = Cell<GridItem_PersonaCell>(column, 1);
            cell.SetData(new GridModel_PersonaCell { personaVO = persona, isHideAttribute = column == 2 });
            cell.DisabledCell = (column == 1, true);
        }

        return Task.CompletedTask;
    }

    private static T Cell<T>(int column, int row)
        where T : ActorCell
    {
        var cell = Template.Instantiate<T>(UiManager.AddressOf(typeof(T).Name), UiManager.Instance.dicCanvas[CanvasType.Panel]);
        cell.Object.Get<UiRect>()!.AnchoredPosition = new Vector2(column - 1.5f, row - 0.5f) * Pitch;
        return cell;
    }
}
