using Kav.Features.Scanner;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Scanner;

/// <summary>Keeps an older scan HUD's level and counters up to date, and receives the scanner's winnings.</summary>
public class ScanHudPresenter : Presenter<IScanHud>, IScanCounters
{
    public virtual void Setup()
    {
        var user = CUserInfo.Instance;

        View.ProfileUrl = user.Photourl;
        user.Level.Subscribe(level => View.Level = level).AddTo(this);
        user.LevelExp.Subscribe(exp => View.ExpGauge = exp).AddTo(this);

        Follow(user.DNAs, amount => View.Dna = amount);
        Follow(user.SpecialPieces, amount => View.SpecialPieces = amount);
        Follow(user.EquipBoxes, amount => View.EquipBoxes = amount);
        Follow(user.SkillBooks, amount => View.SkillBooks = amount);
        Follow(user.Minerals, amount => View.Minerals = amount);
        Follow(user.Fuels, amount => View.Fuels = amount);
    }

    public void UpdateChangeResource(int type, long quantity, bool bigHit) => View.UpdateHitResource(type, quantity, bigHit);

    public void SetLoopEffect(int type) => View.PlayLoopEffect(type);

    public Vector2 GetIconPosition(int type) => UICameraManager.Instance.UICamera.WorldToScreenPoint(View.GetIconPosition(type));

    // The older HUD has no show of its own for a jackpot.
    void IScanCounters.SetJackpotEffect()
    {
    }

    private void Follow(Observable<long> amounts, Action<long> write) =>
        amounts.Subscribe(new RollingCounter(this, write), static (amount, counter) => counter.Show(amount)).AddTo(this);
}

/// <summary>The older HUD of the scanner's scene. Its ways out are open only between two scans.</summary>
public sealed partial class CScanHudPresenter : ScanHudPresenter, ISceneHud
{
    private IScanHudView Buttons => (IScanHudView)View;

    public static void OnOpenFuelShop()
    {
        if (CScanModel.Current.IsIdle)
            ClassicWays.OpenShop();
    }

    public override void Setup()
    {
        base.Setup();
        Sound.Global.SoundManager.InstallButtonTabSound(this);
        Buttons.OnClickFuelShopAsObservable().Subscribe(_ => OnOpenFuelShop()).AddTo(this);
    }

    public Observable<bool> ObserveActionBack() => Buttons.OnClickBackAsObservable().Select(_ => true);

    public void SetEnableBack(bool enabled) => Buttons.EnableBack = enabled;

    void ISceneHud.Setup()
    {
        Setup();
        CScanModel.Current.Counters = this;
        CScanModel.Current.HudButtonEnable.Subscribe(SetEnableBack).AddTo(this);
        ObserveActionBack().Subscribe(_ => CScanScene.GoBack()).AddTo(this);
    }
}
