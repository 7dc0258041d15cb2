using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Hud;

public interface ICommonGameUIController : IBean
{
    /// <summary>He was hit. Robots lose oil.</summary>
    void EmitUIBlood(bool isOil);

    /// <summary>Offers an advert for new strength, and calls back if it was watched.</summary>
    void OpenStaminaDialog(Action watched);

    /// <summary>A short warning.</summary>
    void ShowWarning(string textKey);
}
