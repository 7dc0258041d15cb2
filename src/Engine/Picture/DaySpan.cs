namespace Halyard.Engine.Picture;

/// <summary>The hours of each day from one to another, also over midnight. The default is the whole day.</summary>
public readonly record struct DaySpan(float From, float Until)
{
    public bool Has(float hour) => From < Until ? hour >= From && hour < Until : hour >= From || hour < Until;
}
