using Engine.Animation;
using Engine.Assets.Pictures;

namespace Kav.Features.Lab.Cargo;

/// <summary>The place in the middle of the hold where the chosen thing floats, large, in the light of its grade.</summary>
public sealed class Porthole : Component
{
    private Image sp_Rays = null!;
    private Image sp_Light = null!;
    private Image tex_Thing = null!;
    private Burst fx_Sparks = null!;

    private Animator Animator => Object.Get<Animator>()!;

    public void Show(Picture? thing, Color light)
    {
        if (thing != tex_Thing.Picture)
            Animator.Play("arrive", 0);

        (tex_Thing.Picture, sp_Rays.Color, sp_Light.Color) = (thing, light.WithAlpha(sp_Rays.Alpha), light.WithAlpha(sp_Light.Alpha));
    }

    public void Celebrate()
    {
        Animator.Play("forge", 0);
        fx_Sparks.Play();
    }
}
