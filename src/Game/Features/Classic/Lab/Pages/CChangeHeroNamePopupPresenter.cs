using System.Text.RegularExpressions;
using Kav.Features.Lab;
using Kav.Features.Lab.Rules;
using Kav.Sound;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lab;

public sealed class CChangeHeroNamePopupConfig : CPopupConfig
{
    public long HeroIdx;
}

/// <summary>Gives a hero a new name for a fee: the name is checked as it is typed, and repeated before it is paid for.</summary>
public sealed partial class CChangeHeroNamePopupPresenter : CPopupPresenter<IChangeHeroNamePopupView>
{
    private CUserHeroVO m_CurrentVO = null!;

    private static Cost Fee => Cost.Minerals(Tables.ConfigTable12.Data.change_heroname_fee);

    [GeneratedRegex("^[a-zA-Z0-9]+$")]
    private static partial Regex LettersAndDigits { get; }

    public static void Open(long heroIdx) => CPopupModel.Current.Open<CChangeHeroNamePopupPresenter>(
        PopupTag.LabDetailsHeroChangeName, config: new CChangeHeroNamePopupConfig { HeroIdx = heroIdx });

    /// <summary>An empty name counts as having one.</summary>
    public static bool HasSpecialCharacter(string name) => !LettersAndDigits.IsMatch(name);

    protected override void Init()
    {
        m_CurrentVO = CUserInfo.Instance.GetUserHero(GetConfig<CChangeHeroNamePopupConfig>().HeroIdx)!;
        (View.RequiredResources, View.HeroName, View.ShowConfirmUI) = (Fee.TextWithStock, LabActor.Of(m_CurrentVO).Name, false);

        View.OnChangeNameAsObservable().Subscribe(Validate).AddTo(this);
        View.OnClickChangeAsObservable().Subscribe(_ => (View.ShowConfirmUI, View.ChangedName) = (true, View.HeroName)).AddTo(this);
        View.OnClickConfirmBackAsObservable().Subscribe(_ => View.ShowConfirmUI = false).AddTo(this);
        View.OnClickConfirmChangeAsObservable().Subscribe(_ => Rename().Forget()).AddTo(this);
    }

    private void Validate(string name)
    {
        var (isTooLong, isSpecial) = (name.Length > Limits.LongestName, HasSpecialCharacter(name));

        (View.NameLength, View.IsWarningLength, View.IsWarningInfo) = ($"{name.Length}/{Limits.LongestName}", isTooLong, isSpecial);
        View.EnabledChangeButton = !isTooLong && !isSpecial && Fee.Missing == 0 && name != LabActor.Of(m_CurrentVO).Name;
    }

    private async Task Rename()
    {
        var request = new CApplyChangeHeroNameProtocolParameter { hero_idx = m_CurrentVO.HeroIdx, heroname = View.HeroName };

        if (await this.Spend(request) is null)
            return;

        Sounds.Play("grow.skill");
        ClosePopup();
    }
}
