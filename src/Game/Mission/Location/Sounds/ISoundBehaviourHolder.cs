using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>Knows of sounds that exist at many places, of which the player hears one.</summary>
public interface ISoundBehaviourHolder : IBean
{
    IReadOnlyList<SoundPlaces> GetInfoForSoundBehaviours();
}
