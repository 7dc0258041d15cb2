namespace Halyard.Game.Mission.Ability;

/// <summary>The crosshair's state for an aimed ability.</summary>
public enum AimSign
{
    /// <summary>No ability is aimed now.</summary>
    None,

    /// <summary>Shown while there is no valid target.</summary>
    Idle,

    /// <summary>Shown while there is a target.</summary>
    Hold,

    /// <summary>What is there would come to the hero.</summary>
    PullThing,
    PullVehicle,
    PullPerson,

    /// <summary>The hero would land there.</summary>
    Land,
}

/// <summary>An ability that targets what lies under the crosshair.</summary>
internal interface IAimedAbility
{
    AimSign AimSign { get; }
}
