using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Differences between the hero's forms on foot.</summary>
public sealed record OnFootTraits
{
    private static readonly OnFootTraits Man = new() { Mode = nameof(DefaultPlayerActor), HasHandsFree = true, CanBeFelled = true };

    private static readonly OnFootTraits Robot = new()
    {
        Mode = "DefaultTransformerActor",
        Machine = "robots/on-foot",
        JumpPower = 22,
        Weightlessness = -26,
        ChargesJump = true,
        MinVelocityToHardLanding = -30,
        HardLandingDamage = 1.25f,
        ImpactLandingVelocity = -16,
        ImpactLandingDistance = 5,
        RaiseTime = 1.5f,
        AimDelay = 1.5f,
        RifleOffset = new(0.3f, 0.28f, 0.1f),
        SoftMoveSound = SoundType.TransformerMove,
        MoveSound = SoundType.TransformerMove,
        SprintSound = SoundType.TransformerFastMove,
        Deep = DeepWater.Rust,
    };

    private static readonly OnFootTraits Monster = new()
    {
        Mode = "GiantMutantActor",
        Machine = "monsters/ballast",
        JumpPower = 12,
        Weightlessness = -3,
        MostJumperForce = 120,
        MinVelocityToHardLanding = -30,
        HardLandingDamage = 1.25f,
        ImpactLandingVelocity = -10,
        ImpactLandingDistance = 3,
        RaiseTime = 1.5f,
        AimDelay = 1.5f,
        SoftMoveSound = SoundType.TransformerMove,
        MoveSound = SoundType.TransformerMove,
        SprintSound = SoundType.TransformerFastMove,
        Deep = DeepWater.Breath,
        CanShoot = false,
        FallsFreely = false,
    };

    private static readonly OnFootTraits[] All = [Man, Robot, Monster];

    /// <summary>Behaviour of a form in deep water.</summary>
    public enum DeepWater { Swim, Rust, Breath }

    /// <summary>Name of the control mode in records of forms and abilities.</summary>
    public required string Mode { get; init; }

    /// <summary>The state machine of the body, out of content/animation.</summary>
    public string Machine { get; private init; } = HeroModels.OnFootMachine;

    /// <summary>Take-off speed in metres a second.</summary>
    public float JumpPower { get; private init; } = 6;

    /// <summary>Added to the stat for longer jumps; negative is weight.</summary>
    public float Weightlessness { get; private init; }

    /// <summary>Whether he jumps on release, and higher the longer the key was held.</summary>
    public bool ChargesJump { get; private init; }

    /// <summary>Vertical speed in metres a second above which a landing does damage.</summary>
    public float MinVelocityToHardLanding { get; private init; } = -20;

    /// <summary>Health for each metre a second of a harder landing.</summary>
    public float HardLandingDamage { get; private init; } = 2;

    /// <summary>Vertical speed in metres a second, and height in metres, at which a fall becomes an impact landing; 0 is never.</summary>
    public float ImpactLandingVelocity { get; private init; }

    public float ImpactLandingDistance { get; private init; }

    /// <summary>Speed limit in metres a second for jump pads in a row.</summary>
    public float MostJumperForce { get; private init; } = 40;

    /// <summary>Least time in seconds that it takes to raise a gun; the first shot waits for it.</summary>
    public float RaiseTime { get; private init; } = 0.5f;

    /// <summary>Least time in seconds for which a gun stays raised.</summary>
    public float AimDelay { get; private init; } = 0.5f;

    /// <summary>Offset in metres of a rifle or launcher that he aims: a broad back would hide from the player that it is up.</summary>
    public Vector3 RifleOffset { get; private init; }

    public string SoftMoveSound { get; private init; } = SoundType.HumanWalk;
    public string MoveSound { get; private init; } = SoundType.HumanRun;
    public string SprintSound { get; private init; } = SoundType.HumanRun;
    public DeepWater Deep { get; private init; } = DeepWater.Swim;
    public bool CanShoot { get; private init; } = true;

    /// <summary>Whether a long fall starts the control mode for free fall.</summary>
    public bool FallsFreely { get; private init; } = true;

    /// <summary>Whether he can use doors, parachutes, selfie sticks and skateboards.</summary>
    public bool HasHandsFree { get; private init; }

    /// <summary>Whether hard collisions and explosions knock him down.</summary>
    public bool CanBeFelled { get; private init; }

    public static OnFootTraits Of(ArchetypeInfo form) => Find(form.DefaultActor)
        ?? throw new InvalidOperationException($"{form} is run by {form.DefaultActor}, which nobody knows.");

    public static OnFootTraits? Find(string mode) => Array.Find(All, traits => traits.Mode == mode);
}
