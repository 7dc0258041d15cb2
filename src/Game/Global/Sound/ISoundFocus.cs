using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>The point that sounds should be near to, when there are too many to play them all: the living hero.</summary>
public interface ISoundFocus : IBean
{
    bool TryGetSoundFocus(out Vector3 position);
}
