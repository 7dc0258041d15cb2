namespace Halyard.Game.Mission.Ability;

/// <summary>The crosshair's state for an aimed ability.</summary>
public enum AimSign
{
    /// <summary>Nothing he has is aimed now.</summary>
    None,

    /// <summary>A press would catch nothing.</summary>
    Idle,

    /// <summary>A press would hold on to this.</summary>
    Hold,

    /// <summary>A press would take him there.</summary>
    Land,
}

/// <summary>An ability that targets what lies under the crosshair.</summary>
internal interface IAimedAbility
{
    AimSign AimSign { get; }
}
