using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud.Controls;

public enum InteractButtonType
{
    None = 0, Car = 10, SkateBoard = 20, TransformerToCar = 30, TransformerToRobot = 31, TransformToMonster = 32, TransformToHuman = 33,
}

/// <summary>Shows what the interact key would do.</summary>
public interface IVehicleInteractUIController : IUIController
{
    /// <summary>Hides the button for a second, after it was pressed.</summary>
    void InteractButtonCooldown();

    /// <summary>Shows or hides the button, as the running control mode wants it.</summary>
    void ToggleInteractButton(bool status);

    void ChangeInteractButtonType(InteractButtonType newType);
}

/// <summary>Icon and text for one use of the interact key.</summary>
public readonly record struct InteractSprite(InteractButtonType InteractButtonType, string Sprite, string WordKey);

public interface IVehicleInteractView : IView
{
    void ToggleInteractButton(bool status);

    /// <summary>Whether the running control mode wants the button. It shows as soon as nothing else stands in its way.</summary>
    void AllowInteraction(bool status);

    void SetInteractButtonSprite(InteractSprite sprite);

    void InteractButtonCooldown();

    void ChangeInteractButtonType(InteractButtonType type);
}
