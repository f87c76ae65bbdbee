using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Game.Tests.Screens;

public sealed class RewardEffectTests
{
    [Theory]
    [InlineData(UserResourceType.Minerals, HUD_RESOURCE_TYPE.Minerals)]
    [InlineData(UserResourceType.Fuels, HUD_RESOURCE_TYPE.FuelsWithTimer)]
    public void An_icon_flies_from_its_widget_to_the_counter_that_is_shown(UserResourceType resource, HUD_RESOURCE_TYPE counter)
    {
        using var bench = new UiBench();
        var widget = UiRect.Create("Chest", bench.Ui.dicCanvas[CanvasType.Hud]);

        widget.Pin(Vector2.Zero, new Vector2(200, 100), new Vector2(80));
        bench.Ui.SetHUD(new() { isBack = true, resources = [HUD_RESOURCE_TYPE.Minerals, HUD_RESOURCE_TYPE.FuelsWithTimer] });

        using var data = new CRewardPlusEffectData(RewardType.COIN, RewardEffectType.Move, widget) { UserResourceType = resource };

        bench.Pilot.Finish(data.WaitRegist());

        var icon = bench.Ui.Object.InChildren<CUserResourceRewardView>()!.IconRectTransform;

        Assert.InRange(Vector2.Distance(icon.CanvasBounds.Centre, widget.CanvasBounds.Centre), 0, 1);
        bench.Pilot.Finish(data.WaitEffect());
        Assert.InRange(Vector2.Distance(icon.CanvasBounds.Centre, bench.Ui.GetMainHud()!.GetIconPosition((int)counter)), 0, 1);
    }

    [Theory]
    [InlineData(RewardEffectType.Move, UserResourceType.None, false)]
    [InlineData(RewardEffectType.Move, UserResourceType.Fuels, false)]
    [InlineData(RewardEffectType.Explosion, UserResourceType.Dna, false)]
    [InlineData(RewardEffectType.Explosion, UserResourceType.Minerals, true)]
    public void It_ends_with_nothing_to_show_no_counter_or_its_scene_left(RewardEffectType effect, UserResourceType resource, bool leaves)
    {
        using var bench = new UiBench();

        UIPopup.Open("Title", "Text");

        using (var data = new CRewardPlusEffectData(RewardType.COIN, effect, Vector3.Zero))
        {
            (data.UserResourceType, data.ClosePopupTag) = (resource, PopupTag.YesNo);
            bench.Pilot.Finish(data.WaitRegist());

            if (leaves)
                bench.Ui.Clear(isForceAll: true);

            bench.Pilot.Finish(data.WaitEffect());
        }

        Assert.False(CRewardModel.Current.HasData || CPopupModel.Current.IsExistOpenPopup);
        Assert.Empty(bench.Ui.dicCanvas[CanvasType.Panel].Children);
    }
}
