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
        AimDelay = 1.5f,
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
        AimDelay = 1.5f,
        SoftMoveSound = SoundType.TransformerMove,
        MoveSound = SoundType.TransformerMove,
        SprintSound = SoundType.TransformerFastMove,
        Deep = DeepWater.Breath,
        CanShoot = false,
        FallsFreely = false,
    };

    private static readonly OnFootTraits[] All = [Man, Robot, Monster];

    /// <summary>What happens to a form in deep water.</summary>
    public enum DeepWater { Swim, Rust, Breath }

    /// <summary>The name of the control mode, as records of forms and abilities have it.</summary>
    public required string Mode { get; init; }

    /// <summary>The state machine of the body, out of content/animation.</summary>
    public string Machine { get; private init; } = HeroModels.OnFootMachine;

    /// <summary>Metres a second upwards.</summary>
    public float JumpPower { get; private init; } = 6;

    /// <summary>Added to the stat that makes jumps float; negative is weight.</summary>
    public float Weightlessness { get; private init; }

    /// <summary>The longer the key is held, the higher he jumps, and not before it is let go.</summary>
    public bool ChargesJump { get; private init; }

    /// <summary>Metres a second upward: slower than this he lands on his feet.</summary>
    public float MinVelocityToHardLanding { get; private init; } = -20;

    /// <summary>Health for each metre a second of a harder landing.</summary>
    public float HardLandingDamage { get; private init; } = 2;

    /// <summary>Metres a second upward, and metres above the ground, at which a fall becomes a strike; 0 is never.</summary>
    public float ImpactLandingVelocity { get; private init; }

    public float ImpactLandingDistance { get; private init; }

    /// <summary>Jump pads in a row throw him no faster than this.</summary>
    public float MostJumperForce { get; private init; } = 40;

    /// <summary>Seconds for which a gun stays up at least.</summary>
    public float AimDelay { get; private init; } = 0.5f;

    public string SoftMoveSound { get; private init; } = SoundType.HumanWalk;
    public string MoveSound { get; private init; } = SoundType.HumanRun;
    public string SprintSound { get; private init; } = SoundType.HumanRun;
    public DeepWater Deep { get; private init; } = DeepWater.Swim;
    public bool CanShoot { get; private init; } = true;

    /// <summary>A long fall turns into a mode of its own, in which he steers.</summary>
    public bool FallsFreely { get; private init; } = true;

    /// <summary>Opens doors, parachutes and selfie sticks, and stands on skateboards.</summary>
    public bool HasHandsFree { get; private init; }

    /// <summary>Hard knocks and blasts throw him down.</summary>
    public bool CanBeFelled { get; private init; }

    public static OnFootTraits Of(ArchetypeInfo form) => Find(form.DefaultActor)
        ?? throw new InvalidOperationException($"{form} is run by {form.DefaultActor}, which nobody knows.");

    public static OnFootTraits? Find(string mode) => Array.Find(All, traits => traits.Mode == mode);
}
