using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Shapes;

namespace Halyard.Game.Mission.Activity.Places;

/// <summary>A place that is closed or pays nothing for a moment, and says so to whoever comes.</summary>
internal sealed class SignedPlace(IActivityObject place, ActivityOffer sign) : IActivityObject
{
    public IActivityObject Place => place;
    public Vector3 ActivityPosition => place.ActivityPosition;
    public ITopology ActivateArea => place.ActivateArea;
    public Template VisualTemplate => place.VisualTemplate;
    public bool DontShowStartOffer => false;
    public ActivityOffer OfferDescription => sign;
}
