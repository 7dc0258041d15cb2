using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>Limits how many sounds of one kind play at once.</summary>
public interface IChannelManager : IBean
{
    /// <summary>True if the sound may begin at that position; another one may have to go for it.</summary>
    bool FillChannelWith(RuntimeSoundInfo runtimeSoundInfo, int soundId, Vector3 position);

    /// <summary>Frees the place of a sound that has ended.</summary>
    void CleatChannelFrom(int soundId);
}
