namespace Kav.Ui.Framework;

/// <summary>What a loading screen leads to.</summary>
public enum SceneLoadType
{
    InLogin,
    InMainLobby,
    InScanLobby,
    InScanner,
    OutScanner,
    InCampaign,
    InBattle,
}

/// <summary>A screen that covers a change of scene, with a gauge that eases towards the progress.</summary>
public abstract class LoadingPanel : UiBase
{
    private const float Eagerness = 10;

    protected UISlider sld_LoadGauge = null!;
    private float preValue;

    /// <summary>Reads what the gauge shows. A new value first puts the gauge at the one before.</summary>
    public float LoadingProgress
    {
        get => sld_LoadGauge.Value;
        set
        {
            if (!HasGauge)
                return;

            var target = Math.Min(value, 1);

            (sld_LoadGauge.Value, preValue) = (Math.Min(preValue, target), target);
        }
    }

    protected virtual bool HasGauge => true;

    public override void SetData(ISetData data)
    {
        UiManager.Instance.HideMainHUD();
        sld_LoadGauge.Value = preValue = 0;
    }

    protected override void OnUpdate() =>
        sld_LoadGauge.Value = float.Lerp(sld_LoadGauge.Value, preValue, Math.Min(Time.Delta * Eagerness, 1));
}
