namespace Halyard.Game.Mission.Ability;

/// <summary>What the middle of the picture says about an ability that is aimed.</summary>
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

/// <summary>An ability that works on what lies under the crosshair.</summary>
internal interface IAimedAbility
{
    AimSign AimSign { get; }
}
