using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Hud;

public enum InteractButtonType { None = 0, Car = 10, SkateBoard = 20, TransformerToCar = 30, TransformerToRobot = 31, TransformToMonster = 32, TransformToHuman = 33 }

/// <summary>What a press on the interact key would do here.</summary>
public interface IVehicleInteractUIController : IBean
{
    void ToggleInteractButton(bool isShown);

    void ChangeInteractButtonType(InteractButtonType type);
}
