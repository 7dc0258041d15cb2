using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Player;

/// <summary>The place below the location, into which the hero may fall from its edge.</summary>
public interface IPlaceBelow : IBean
{
    /// <summary>Lets him fall on there. Returns false where there is no such place, or it is closed to him.</summary>
    bool TakeOver(Vector3 position, Vector3 heading);
}
