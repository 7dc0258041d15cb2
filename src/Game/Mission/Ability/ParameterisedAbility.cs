namespace Halyard.Game.Mission.Ability;

/// <summary>An ability with settings of its own, which keep their defaults where no record changes them.</summary>
public abstract class ParameterisedAbility<TParameters> : BaseAbility where TParameters : BaseAbilityParameters, new()
{
    protected TParameters Parameters { get; private set; } = new();

    public sealed override void SetParameters(BaseAbilityParameters? parameters)
    {
        if (parameters is TParameters own) Parameters = own;
        SetUp();
    }

    /// <summary>Makes what depends on the settings.</summary>
    protected virtual void SetUp() { }
}
