namespace Kav.Features.Scanner.Effects;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class CScanIconEffectPresenter
{
    public void ScatterDelayPlay()
    {
        if (Currnet_PlayIconID == ScatterEffect)
            Current.Play("delay");
    }

    public void StopIconEffect() => Current.Object.SetActive(false);

    private const int ScatterEffect = 6;
}
