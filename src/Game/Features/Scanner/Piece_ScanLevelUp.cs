using Engine.Animation;
using Kav.Sound;

namespace Kav.Features.Scanner;

/// <summary>Tells the player of a new Captain level, the fuel that it pays and, with a new rank, the higher fuel cap.</summary>
public sealed class Piece_ScanLevelUp : UiPiece
{
    public const string Key = "piece_scanlevelup";

    private Animator levelUpAnimator = null!;
    private Label txt_Lv = null!;
    private SceneObject txt_Label_00 = null!;
    private SceneObject txt_Label_01 = null!;
    private Label txt_RankBefore = null!;
    private Label txt_RankAfter = null!;
    private Label txt_Num_03 = null!;
    private SceneObject txt_AutoEnded = null!;

    public override void SetData(ISetData data)
    {
        if (data is not Data_PieceScanLevelUp reward)
            return;

        var raisesCap = reward.maxFuel > 0;
        txt_Lv.SetAmount(reward.level);
        txt_Num_03.SetAmount(reward.rewardFuel);
        txt_Label_00.SetActive(!raisesCap);
        txt_Label_01.SetActive(raisesCap);
        txt_AutoEnded.SetActive(reward.endsAuto);

        if (raisesCap)
        {
            txt_RankBefore.SetAmount(CUserInfo.Instance.CurrentFuelMaxChargingAmount.Value);
            txt_RankAfter.SetAmount(reward.maxFuel);
        }

        levelUpAnimator.Play(raisesCap ? "RankUp" : "LevelUp", 0);
        Sounds.Play(raisesCap ? "grow.rank" : "grow.level");
    }
}

/// <summary>What a new Captain level pays.</summary>
public sealed class Data_PieceScanLevelUp : ISetData
{
    public int level;
    public int rewardFuel;

    /// <summary>The new fuel cap; 0 or less if it stays.</summary>
    public int maxFuel;

    /// <summary>The level came during auto spin, which it has ended.</summary>
    public bool endsAuto;
}
