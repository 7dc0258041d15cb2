using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Shapes;
using Halyard.Game.Mission.Markers;

namespace Halyard.Game.Mission.Activity.Places;

/// <summary>A place where the hero can begin a side activity.</summary>
public interface IActivityObject
{
    /// <summary>World position of its marker.</summary>
    Vector3 ActivityPosition { get; }

    ITopology ActivateArea { get; }

    Template VisualTemplate { get; }

    /// <summary>Whether the activity begins as soon as he enters the area, without an offer.</summary>
    bool DontShowStartOffer { get; }

    ActivityOffer OfferDescription { get; }
}

/// <summary>A place of a side activity in a location, which registers with the processor of its kind.</summary>
public class ActivityObject : Component, IActivityObject
{
    public float ActivateRadius { get; init; } = 2;

    public Template VisualTemplate { get; init; } = QuestMarkers.Walk;

    public required ActivityOffer OfferDescription { get; init; }

    public virtual Vector3 ActivityPosition => Transform.Position;

    public ITopology ActivateArea => field ??= new Sphere(Transform.Position, ActivateRadius);

    public virtual bool DontShowStartOffer => false;
}
