using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Customization;

public interface ICustomizationUIController : IUIController
{
    IReadOnlyList<BodyTypeEntry> TypeInfos { get; }

    void SetPersType(BodyTypeEntry entry);

    /// <summary>Saves the choice and resumes the mission.</summary>
    void OnSelectButtonClick();

    bool CustomizationNeeded();

    /// <summary>Skips the screen and resumes the mission.</summary>
    void OpeningInterruption();
}
