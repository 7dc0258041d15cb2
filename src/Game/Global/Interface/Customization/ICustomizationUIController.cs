using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Customization;

public interface ICustomizationUIController : IUIController
{
    IReadOnlyList<BodyTypeEntry> TypeInfos { get; }

    void SetPersType(BodyTypeEntry entry);

    /// <summary>Keeps the choice and goes back to play.</summary>
    void OnSelectButtonClick();

    bool CustomizationNeeded();

    /// <summary>The screen is not wanted: straight on to play.</summary>
    void OpeningInterruption();
}
