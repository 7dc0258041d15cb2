using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Location.Sounds;

/// <summary>One sound that exists at many places.</summary>
internal abstract class BaseSoundBehaviour(string soundType, SoundBehaviourType behaviourType) : ISubBean
{
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public string SoundType => soundType;
    public SoundBehaviourType BehaviourType => behaviourType;
    public List<Vector3> Positions { get; } = [];

    protected ISoundManager SoundManagerInstance => soundManager;
    protected Vector3 PlayerPos => playerManager.GetPlayerPosition();

    /// <summary>Called once a frame.</summary>
    public abstract void ProcessOnFixedUpdate(float delta);

    /// <summary>Called when <see cref="Positions"/> are new.</summary>
    /// <param name="seconds">Since the last time.</param>
    public abstract void OnCollected(float seconds);
}
