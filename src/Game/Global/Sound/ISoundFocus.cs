using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>The position from which the distance of sounds is measured when there are too many: the living hero.</summary>
public interface ISoundFocus : IBean
{
    bool TryGetSoundFocus(out Vector3 position);
}
