using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Objects;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// Detects contacts and sums their impulses, for components that listen. Several points or triangles of the same two colliders are one contact.
/// </summary>
internal sealed class ContactWatch(PhysicsSpace space, Notices notices)
{
    private const Callbacks Wanted = Callbacks.Contact | Callbacks.ContactStay | Callbacks.ContactEnd;

    /// <summary>Sorts by the ages of both shapes: the solver keeps them in another order in each run.</summary>
    private static readonly Comparison<(Arbiter Arbiter, Vector3 Push)> OldestFirst = static (a, b) =>
    {
        var (one, other) = (a.Arbiter.Handle.Data.Key, b.Arbiter.Handle.Data.Key);
        return one.Key1 != other.Key1 ? one.Key1.CompareTo(other.Key1) : one.Key2.CompareTo(other.Key2);
    };

    private readonly List<(Arbiter Arbiter, Vector3 Push)> felt = [];
    private readonly List<Component> listeners = [];
    private readonly List<Solid> heard = [];
    private readonly List<Vector3> pushes = [];
    private bool isStale;
    private int sortings;

    public void Add(Component component)
    {
        if ((component.Callbacks & Wanted) == 0) return;
        listeners.Add(component);
        isStale = true;
    }

    public void Remove(Component component)
    {
        if ((component.Callbacks & Wanted) == 0) return;
        listeners.Remove(component);
        isStale = true;
    }

    /// <summary>Marks the listeners for a new sorting, since shapes have changed hands.</summary>
    public void Sort() => isStale = true;

    /// <summary>The same for one object, which changes nothing where it has no listener: most things of the street have none.</summary>
    public void Sort(SceneObject changed)
    {
        var components = changed.Components;
        for (int i = 0; i < components.Count && !isStale; i++) isStale = (components[i].Callbacks & Wanted) != 0;
    }

    /// <summary>Lets go of all that it hears, until the next step sorts the listeners anew.</summary>
    public void Forget()
    {
        heard.Clear();
        isStale = true;
    }

    /// <summary>Adds up the impulses of a substep; the solver only keeps those of the last one.</summary>
    public void AfterSubstep(int substep)
    {
        if (substep == 0)
        {
            if (isStale) FindHeard();
            pushes.Clear();
        }
        int next = 0;
        foreach (var solid in heard)
        {
            if (IsAsleep(solid)) continue;
            // Contacts come and go between steps only: the order is the same in each substep.
            foreach (var arbiter in solid.Rigid.Contacts)
            {
                var push = PushOn(solid.Rigid, arbiter);
                if (substep == 0) pushes.Add(push);
                else pushes[next] += push;
                next++;
            }
        }
        if (substep == PhysicsSpace.Substeps - 1) Compare();
    }

    private void Compare()
    {
        int next = 0;
        foreach (var solid in heard)
        {
            if (IsAsleep(solid)) continue;
            foreach (var arbiter in solid.Rigid.Contacts) felt.Add((arbiter, pushes[next++]));
            felt.Sort(OldestFirst);
            foreach (var (arbiter, push) in felt) Note(solid, arbiter, push);
            felt.Clear();
            var touches = CollectionsMarshal.AsSpan(solid.Touches);
            for (int i = touches.Length - 1; i >= 0; i--)
            {
                ref var touch = ref touches[i];
                if (touch.At != space.Steps)
                {
                    if (touch.IsTold) notices.Add(Callbacks.ContactEnd, touch);
                    solid.Touches!.RemoveAt(i);
                }
                else if (touch.IsTold)
                {
                    if (!touch.IsAsleep) notices.Add(Callbacks.ContactStay, touch);
                }
                else if (touch.Impulse != Vector3.Zero)
                {
                    // Fast things are stopped a little before they touch, so a contact begins with the first push.
                    touch.IsTold = true;
                    notices.Add(Callbacks.Contact, touch);
                }
            }
            if (solid.Touches?.Count == 0) solid.ForgetTouches();
        }
    }

    private void Note(Solid solid, Arbiter arbiter, Vector3 push)
    {
        ref var data = ref arbiter.Handle.Data;
        // Parted already, and only waiting to be cleared away.
        if ((data.UsageMask & ContactData.MaskContactAll) == 0) return;
        var (first, second) = ((Solid)arbiter.Body1.Tag!, (Solid)arbiter.Body2.Tag!);
        bool isFirst = first == solid;
        var (a, b) = (first.ColliderOf(data.Key.Key1), second.ColliderOf(data.Key.Key2));
        ref var touch = ref Find(solid.Touches ??= space.FindTouches(), isFirst ? a : b, isFirst ? b : a);
        if (touch.At != space.Steps)
        {
            touch.At = space.Steps;
            touch.Impulse = Vector3.Zero;
            touch.Points = default;
            touch.Velocity = solid.VelocityBefore;
            touch.RelativeVelocity = (isFirst ? second : first).VelocityBefore - touch.Velocity;
            touch.IsAsleep = !arbiter.Body1.IsActive && !arbiter.Body2.IsActive;
        }
        if (!touch.IsAsleep) touch.Impulse += push;
        Vector3 middle = arbiter.Body1.Position;
        float side = isFirst ? -1 : 1;
        if ((data.UsageMask & ContactData.MaskContact0) != 0) AddPoint(ref touch, data.Contact0, middle, side);
        if ((data.UsageMask & ContactData.MaskContact1) != 0) AddPoint(ref touch, data.Contact1, middle, side);
        if ((data.UsageMask & ContactData.MaskContact2) != 0) AddPoint(ref touch, data.Contact2, middle, side);
        if ((data.UsageMask & ContactData.MaskContact3) != 0) AddPoint(ref touch, data.Contact3, middle, side);
    }

    private static void AddPoint(ref ContactSide touch, in ContactData.Contact contact, Vector3 middle, float side)
        => touch.Points.Add(new(middle + (Vector3)contact.RelativePosition1, (Vector3)contact.Normal * side));

    private static ref ContactSide Find(List<ContactSide> touches, Collider own, Collider other)
    {
        var known = CollectionsMarshal.AsSpan(touches);
        for (int i = 0; i < known.Length; i++)
            if (known[i].Own == own && known[i].Other == other) return ref known[i];
        touches.Add(new() { Own = own, Other = other, At = -1 });
        return ref CollectionsMarshal.AsSpan(touches)[^1];
    }

    private static Vector3 PushOn(RigidBody own, Arbiter arbiter)
    {
        ref var data = ref arbiter.Handle.Data;
        var sum = JVector.Zero;
        if ((data.UsageMask & ContactData.MaskContact0) != 0) sum += PushOf(data.Contact0);
        if ((data.UsageMask & ContactData.MaskContact1) != 0) sum += PushOf(data.Contact1);
        if ((data.UsageMask & ContactData.MaskContact2) != 0) sum += PushOf(data.Contact2);
        if ((data.UsageMask & ContactData.MaskContact3) != 0) sum += PushOf(data.Contact3);
        // The solver pushes the second body along the normal and the first one back.
        return arbiter.Body1 == own ? -sum : sum;
    }

    private static JVector PushOf(in ContactData.Contact contact)
        => contact.Normal * contact.Impulse + contact.Tangent1 * contact.TangentImpulse1 + contact.Tangent2 * contact.TangentImpulse2;

    private static bool IsAsleep(Solid solid) => solid.Body != null && !solid.Rigid.IsActive;

    private void FindHeard()
    {
        isStale = false;
        sortings++;
        heard.Clear();
        foreach (var listener in listeners)
        {
            var components = listener.Object.Components;
            for (int i = 0; i < components.Count; i++)
            {
                var solid = components[i] is Body { IsSwitchedOn: true } body ? body.Solid : (components[i] as Collider)?.Solid;
                if (solid == null || solid.HeardSince == sortings) continue;
                solid.HeardSince = sortings;
                heard.Add(solid);
            }
        }
    }
}
