using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Sound;

/// <summary>Limits how many sounds of one category play at once.</summary>
public interface IChannelManager : IBean
{
    /// <summary>Reserves a channel for a sound, for which another one may have to stop. False if there is none.</summary>
    bool FillChannelWith(RuntimeSoundInfo runtimeSoundInfo, int soundId, Vector3 position);

    /// <summary>Frees the channel of a sound that has ended.</summary>
    void ClearChannelFrom(int soundId);

    /// <summary>Finds where the hero hears and makes his sounds, if he is about.</summary>
    bool TryGetHero(out Vector3 place);
}
