using Kav.Features.Scanner;

namespace Kav.Minigames;

/// <summary>
/// Shows the chosen zone before its round: its planet and landmark, and on the card, if there is one, its title and mission.
/// </summary>
public sealed class MiniGameCover : Component
{
    public const string BackdropAddress = "ui/minigame/Hud_MiniGameBackdrop";

    private Image tex_Planet = null!;
    private Image sp_Rays = null!;
    private Image sp_Light = null!;
    private Image tex_Landmark = null!;
    private Image? sp_Plate = null!;
    private Label? txt_Zone = null!;
    private Label? txt_Level = null!;
    private Label? txt_Contents = null!;

    protected override void OnCreated()
    {
        var (game, mode, zone) = (CUserInfo.Instance.MiniGameIdx, MiniGameRound.Mode, MiniGameRound.Zone);
        var zones = MiniGameZones.Of(game);

        tex_Planet.Picture = zones.Backdrop;
        tex_Landmark.Show(zones.Landmark(zone));
        sp_Light.Color = zones.Light.WithAlpha(sp_Light.Alpha);
        sp_Rays.Color = Color.Lerp(zones.Light, Color.White, 0.2f).WithAlpha(sp_Rays.Alpha);

        sp_Plate?.Show(zones.Plate);
        txt_Zone?.Text = Words.Of("MINIGAME_COVER_ZONE", zone + 1, MiniGameRound.ZoneName);
        txt_Level?.Text = Words.Of($"MINIGAME_LEVEL{zone + 1}_TITLE");
        txt_Contents?.Text = MiniGameZones.MissionOf(game, mode);
    }
}
