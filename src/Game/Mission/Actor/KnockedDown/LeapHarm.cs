using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.KnockedDown;

/// <summary>
/// The harm of a leap out of a fast vehicle, or of being thrown off it: some on the ground, by what that is made of, and as much as a fall on a wall. The
/// limbs may be thrown with less speed than he had, so that counts in full here.
/// </summary>
internal sealed class LeapHarm(IPlayerManager playerManager)
{
    /// <summary>Speed in metres a second at which he still rolls off unhurt.</summary>
    private const float HarmlessSpeed = 8;

    /// <summary>Damage for each metre a second above that.</summary>
    private const float OnWall = 2, OnStone = 0.6f, OnSoftGround = 0.3f, OnWater = 0.15f;

    /// <summary>
    /// The most that one leap costs, with all knocks on the way: so much for each metre a second of the vehicle, which is under a third of his health at a
    /// hundred kilometres an hour, and never all of it.
    /// </summary>
    private const float MostPerSpeed = 1.05f, MostDamage = 75;

    /// <summary>Mass in kilograms from which on what stands in his way is as good as a wall.</summary>
    private const float WallMass = 500;

    /// <summary>Speed of his limbs in metres a second below which he has come to rest, and whatever strikes him later has nothing to do with the leap.</summary>
    private const float RestSpeed = 2;

    /// <summary>Least Y of a contact's normal for ground.</summary>
    private const float GroundNormal = 0.6f;

    private float speed, speedOfLimbs, damage, knocks;
    private bool hasLanded;

    private float Most => MathF.Min(speed * MostPerSpeed, MostDamage);

    /// <param name="speed">Of the vehicle; 0 if he has not leapt.</param>
    /// <param name="speedOfLimbs">With which he is thrown.</param>
    public void Begin(float speed, float speedOfLimbs) => (this.speed, this.speedOfLimbs, damage, knocks, hasLanded) = (speed, speedOfLimbs, 0, 0, false);

    /// <summary>Called once a physics step while he lies.</summary>
    /// <param name="speedNow">Of his limbs.</param>
    public void Follow(float speedNow)
    {
        if (hasLanded && speedNow < RestSpeed) speed = 0;
    }

    public void Strike(in Contact contact)
    {
        if (speed <= HarmlessSpeed) return;
        if (contact.Normal.Y >= GroundNormal) Land(contact.Other.Substance, contact.Point);
        else if (contact.OtherBody is null or { Mass: >= WallMass })
            Hurt(-Vector3.Dot(contact.Velocity, contact.Normal) * speed / speedOfLimbs, OnWall, contact.Point);
    }

    /// <summary>What a knock of his limbs costs, which is less where the leap has cost enough.</summary>
    public float Soften(float knock)
    {
        if (speed <= HarmlessSpeed) return knock;
        knock = MathF.Min(knock, Most - damage - knocks);
        knocks += knock;
        return knock;
    }

    /// <summary>Only the first touch of the ground or the water hurts.</summary>
    public void Land(Substance ground, Vector3 place)
    {
        if (hasLanded) return;
        hasLanded = true;
        Hurt(speed, ground switch
        {
            Substance.Water => OnWater,
            Substance.Grass or Substance.Sand => OnSoftGround,
            _ => OnStone,
        }, place);
    }

    private void Hurt(float impact, float harm, Vector3 place)
    {
        // However many limbs strike a wall, they cost no more than all of him.
        float most = MathF.Min((speed - HarmlessSpeed) * OnWall, Most - knocks);
        float more = MathF.Min((impact - HarmlessSpeed) * harm, most - damage);
        if (more <= 0) return;
        damage += more;
        PlayerActorUtils.Hurt(playerManager, more, DamageType.Collision, place, Vector3.UnitY);
    }
}
