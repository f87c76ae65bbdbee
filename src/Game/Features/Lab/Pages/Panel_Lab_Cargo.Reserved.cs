using Kav.Features.Lab.Cargo;

namespace Kav.Features.Lab;

// Tabs like those of the cargo. The template has none, as only gear can be picked here.
public sealed partial class Panel_Lab_Cargo
{
    private readonly Dictionary<CargoMenuType, Toggle> m_CargoMenuToggles = [];

    public CargoMenuType LabCargoMenu
    {
        get => m_CargoMenuToggles.Chosen();
        set => m_CargoMenuToggles.GetValueOrDefault(value)?.IsOn = true;
    }

    public Observable<CargoMenuType> OnClickCargoMenuAsObservable() => m_CargoMenuToggles.Choices();
}
