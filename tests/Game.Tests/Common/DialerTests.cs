/*
 * Checks how an id leads to the manager that answers for it, and how a contact gets to that
 * manager. Open starts a scene with a UniversalDialer and two managers whose ids overlap on
 * purpose: both own 2, while 10 is carried by the Garage and owned by the Crowd. One test dials
 * these ids for different capabilities. The other lets two Crates collide, whose contacts pass
 * through their CollisionEnterFilter and the dialer and end in Garage.Contacts.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Contacts;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Tests.Common;

public class DialerTests
{
    /// <summary>Owns some things and carries others.</summary>
    private abstract class Manager(int[] owned, int[] carried) : Component, IDialableManager
    {
        public bool IsContainsParentId(int id) => owned.Contains(id);

        public bool IsContainsChildId(int id) => carried.Contains(id);

        /// <summary>
        /// Gives out the carried ids even when there are none; the result, not a null list, tells
        /// the caller that it is empty.
        /// </summary>
        public bool GetChildrenIds(int id, out IReadOnlyList<int>? ids)
        {
            ids = carried;
            return carried.Length > 0;
        }

        /// <summary>
        /// Finds nothing, but still empties the caller's list, so that no ids of an earlier search
        /// are taken for results.
        /// </summary>
        public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs) => withIDs.Clear();

        public Vector3 GetInstancePosition(int id) => Vector3.Zero;
    }

    [Singleton]
    private sealed class Garage(int[] owned, int[] carried) : Manager(owned, carried), ICollisionEnterManager
    {
        public List<(int, int)> Contacts { get; } = [];

        public void CollisionEnter(int ownerID, int otherID, in Contact collision) => Contacts.Add((ownerID, otherID));
    }

    [Singleton]
    private sealed class Crowd(int[] owned) : Manager(owned, []), IHitReceiverManager
    {
        public void Hit(HitParams hitParams) { }

        public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;
    }

    /// <summary>A body that reports what it runs into, with colliders on parts of its own.</summary>
    private sealed class Crate(int id, IUniversalDialer dialer) : Component, IWithID, ICollisionEnter
    {
        private readonly CollisionEnterFilter filter = new();

        public int ID => id;

        /// <summary>
        /// Contacts of the body itself and those that a CollisionEnterRouter hands on meet in this
        /// one filter, which is why a crate made of parts can still be held to one report.
        /// </summary>
        public void CollisionEnter(in Contact collision) => filter.Send(id, collision, dialer);

        protected override void OnContact(in Contact contact) => CollisionEnter(contact);
    }

    private static (UniversalDialer Dialer, Garage Garage, Crowd Crowd) Open(TestWorld test)
    {
        var context = test.Begin(scene =>
        {
            scene.AddObject("Dialer").Add<UniversalDialer>();
            scene.AddObject("Garage").Add(new Garage([1, 2], [10]));
            scene.AddObject("Crowd").Add(new Crowd([2, 10]));
        });
        return (context.GetBean<UniversalDialer>(), context.GetBean<Garage>(), context.GetBean<Crowd>());
    }

    [Fact]
    public void A_dial_reaches_the_owner_who_can_and_else_somebody_who_does_nothing()
    {
        using var test = new TestWorld();
        var (dialer, garage, crowd) = Open(test);
        Assert.Same(garage, dialer.Dial<IDialableManager>(2));
        Assert.Same(crowd, dialer.Dial<IHitReceiverManager>(2));
        // Without checkChildId only owners count, so 10 leads to the Crowd. With it the Garage
        // answers, which merely carries 10, although the Crowd owns it.
        Assert.Same(crowd, dialer.Dial<IDialableManager>(10));
        Assert.Same(garage, dialer.Dial<IDialableManager>(10, checkChildId: true));

        var nobody = dialer.Dial<IHitReceiverManager>(1);
        nobody.Hit(new() { OwnerId = 1, Damage = 10 });
        Assert.False(nobody.IsHitTargetLivelyAndNotDead(1, default, default));
        // A place infinitely far away keeps an unknown id out of every comparison of distances.
        Assert.Equal(float.PositiveInfinity, dialer.Dial<IDialableManager>(99).GetInstancePosition(99).Length());
        Assert.True(dialer.Dial<IStatusEffectReceiverManager>(99).IsIgnoreStatusEffect(99, "Freeze"));

        // Nobody answers for every capability, also for those that are added one day. Services that offer several are no capabilities.
        foreach (var type in typeof(IDialableManager).Assembly.GetTypes())
            if (type.IsInterface && type.Namespace == typeof(IDialableManager).Namespace && type.IsAssignableTo(typeof(IDialableManager)))
                Assert.IsAssignableFrom(type, nobody);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_impact_is_one_report_for_each_side(bool hasParts)
    {
        using var test = new TestWorld();
        var (dialer, garage, _) = Open(test);
        // The lower crate spans heights 0 to 1 and stays put; the upper one begins with its
        // underside at 1.5 and falls onto it within the second.
        AddCrate(1, 0.5f).Get<Body>().IsKinematic = true;
        AddCrate(2, 2);
        test.World.Run(1);
        // Sorted, because which side is told first does not matter; a repeated report would make
        // the list longer and fail.
        Assert.Equal([(1, 2), (2, 1)], garage.Contacts.Order());

        SceneObject AddCrate(int id, float height)
        {
            var crate = test.AddObject($"Crate {id}");
            crate.Transform.Position = new(0, height, 0);
            test.World.Build(() =>
            {
                crate.Add<Body>();
                var presenter = crate.Add(new Crate(id, dialer));
                if (!hasParts) crate.Add(new BoxCollider { Size = Vector3.One });
                // The sides -1 and 1 give two halves, 0.5 wide and 0.25 off the centre, that
                // together fill the same cube as the single collider. One impact then touches
                // several pairs of colliders.
                for (int side = -1; hasParts && side <= 1; side += 2)
                {
                    var part = crate.AddChild("Part");
                    part.Transform.LocalPosition = new(side * 0.25f, 0, 0);
                    part.Add(new BoxCollider { Size = new(0.5f, 1, 1) });
                    part.Add(new CollisionEnterRouter { CollisionEnterReceiver = presenter });
                }
            });
            return crate;
        }
    }
}
