using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Dynamics;

namespace Halyard.Engine.Physics;

/// <summary>A rigid body in the solver: a body with all its colliders, or a single static collider.</summary>
internal sealed class Solid
{
    private readonly PhysicsSpace space;
    private readonly List<Collider> colliders = new(1);

    private StandingMesh? mesh;
    private SolidMesh? source;
    private Vector3 sourceScale;

    public Solid(PhysicsSpace space, Body? body = null)
    {
        (this.space, Body) = (space, body);
        if (body != null)
        {
            Enter(body);
            return;
        }
        Rigid = space.Solver.CreateRigidBody();
        Rigid.Tag = this;
        Rigid.Damping = (0, 0);
        Rigid.MotionType = MotionType.Static;
        // A thing that stands still would otherwise count as awake for its first second, and a city has thousands.
        Rigid.DeactivationTime = TimeSpan.Zero;
    }

    public RigidBody Rigid { get; private set; }

    public Body? Body { get; }

    public ReadOnlySpan<Collider> Colliders => CollectionsMarshal.AsSpan(colliders);

    /// <summary>Number of shapes in the solver.</summary>
    public int ShapeCount => Rigid.Shapes.Count;

    /// <summary>Velocity at the start of the running step, before any collision.</summary>
    public Vector3 VelocityBefore => Body?.VelocityBefore ?? Vector3.Zero;

    /// <summary>Running contacts of its colliders; null while nothing touches them, which is so for most of what stands or walks in a street.</summary>
    public List<ContactSide>? Touches { get; set; }

    /// <summary>Number of the last sorting of listeners that has visited it; each counts it once.</summary>
    public int HeardSince { get; set; }

    /// <summary>Puts a body into the space, for the first time or again after it was dissolved.</summary>
    [MemberNotNull(nameof(Rigid))]
    public void Enter(Body body)
    {
        Rigid = space.FindRigid();
        Rigid.Tag = this;
        Rigid.Damping = (0, 0);
        Rigid.SetActivationState(true);
        Rigid.DeactivationTime = TimeSpan.FromSeconds(body.RestSeconds);
    }

    public void Add(Collider collider)
    {
        colliders.Add(collider);
        FindBounce();
        TellContacts(collider);
    }

    public void Remove(Collider collider)
    {
        colliders.Remove(collider);
        TellContacts(collider);
        if (Body == null)
        {
            bool hadLand = mesh != null;
            LeaveLand();
            if (collider.Piece != null) Rigid.RemoveShape(collider.Piece, MassInertiaUpdateMode.Preserve);
            ForgetTouches();
            space.Vacate(this, hadLand);
        }
        else if (collider.Piece?.RigidBody == Rigid)
        {
            Rigid.RemoveShape(collider.Piece, MassInertiaUpdateMode.Preserve);
            Body.ShapeChanged();
        }
        collider.Piece = null;
    }

    /// <summary>Removes it from the space, before its colliders join another one.</summary>
    public void Dissolve()
    {
        space.Leave(Rigid);
        foreach (var collider in colliders)
        {
            collider.Piece = null;
            collider.Solid = null;
        }
        colliders.Clear();
        ForgetTouches();
        space.Contacts.Sort();
    }

    /// <summary>Gives the list of its contacts back.</summary>
    public void ForgetTouches()
    {
        if (Touches != null) space.Leave(Touches);
        Touches = null;
    }

    public Collider ColliderOf(ulong shape)
    {
        if (colliders.Count > 1)
        {
            foreach (var collider in colliders)
                if (collider.Piece?.ShapeId == shape) return collider;
        }
        return colliders[0];
    }

    /// <summary>Positions a static collider at its object.</summary>
    public void Stand(Collider collider)
    {
        var place = collider.Transform;
        if (!space.IsSound(collider, place.Position, place.Rotation)) return;
        if (!collider.IsTrigger && collider.StandingMesh is { } triangles)
        {
            StandAs(collider, triangles, place.Scale, PutAt(place.Position, place.Rotation));
            return;
        }
        var form = collider.FindForm(place.Scale);
        var (position, rotation) = (place.Position + Vector3.Transform(form.Centre, place.Rotation), place.Rotation * form.Turn);
        var centred = form with { Centre = Vector3.Zero, Turn = Quaternion.Identity };
        if (collider.Piece == null)
        {
            PutAt(position, rotation);
            collider.Piece = space.FindPiece(collider, centred);
            Rigid.AddShape(collider.Piece, MassInertiaUpdateMode.Preserve);
            return;
        }
        bool grew = collider.Piece.Form != centred;
        if (grew) collider.Piece.Fit(centred);
        PutAt(position, rotation, grew);
    }

    /// <summary>Sets the shape of a body's collider, relative to the centre of mass.</summary>
    public void Fit(Collider collider, in Form form)
    {
        if (collider.Piece == null)
        {
            collider.Piece = space.FindPiece(collider, form);
            Rigid.AddShape(collider.Piece, MassInertiaUpdateMode.Preserve);
        }
        else if (collider.Piece.Form != form)
        {
            collider.Piece.Fit(form);
            space.Sort(collider.Piece);
            foreach (var arbiter in Rigid.Contacts)
            {
                // The places where the old shape touched would tilt the new one.
                ref var data = ref arbiter.Handle.Data;
                if (data.Key.Key1 == collider.Piece.ShapeId || data.Key.Key2 == collider.Piece.ShapeId) data.UsageMask = 0;
            }
        }
    }

    /// <summary>Finds a collider's neighbours again after a change of the collision rules.</summary>
    public void MeetAnew(Collider collider)
    {
        ForgetContacts(collider);
        if (collider.Piece != null) space.Solver.DynamicTree.Update(collider.Piece);
        else foreach (var triangle in Rigid.Shapes) space.Solver.DynamicTree.Update(triangle);
    }

    /// <summary>Ends running contacts, which would outlive a change of the rules that allowed them.</summary>
    public void ForgetContacts(Collider collider, Collider? with = null)
    {
        foreach (var arbiter in Rigid.Contacts)
        {
            var key = arbiter.Handle.Data.Key;
            var (own, other) = ((Solid)arbiter.Body1.Tag!, (Solid)arbiter.Body2.Tag!);
            var (first, second) = (own.ColliderOf(key.Key1), other.ColliderOf(key.Key2));
            if (first != collider && second != collider) continue;
            if (with != null && first != with && second != with) continue;
            space.Solver.Remove(arbiter);
        }
    }

    /// <summary>Updates the friction of running contacts after a change of material.</summary>
    public void RubAnew()
    {
        FindBounce();
        foreach (var arbiter in Rigid.Contacts) space.Rub(arbiter);
    }

    /// <summary>
    /// Takes over the largest bounciness of the colliders. The solver wants it before a contact, and combines two bodies by the larger one.
    /// </summary>
    private void FindBounce()
    {
        float most = 0;
        foreach (var collider in colliders) most = MathF.Max(most, collider.Material.Bounce);
        Rigid.Restitution = MathF.Min(most, 1);
    }

    private void TellContacts(Collider changed)
    {
        space.Contacts.Sort(changed.Object);
        if (Body != null) space.Contacts.Sort(Body.Object);
    }

    private void StandAs(Collider collider, SolidMesh triangles, Vector3 scale, bool isMoved)
    {
        if (!isMoved && source == triangles && sourceScale == scale) return;
        LeaveLand();
        (source, sourceScale) = (triangles, scale);
        mesh = new(collider, Rigid, scale == Vector3.One ? triangles : triangles.Stretched(scale), collider.StandingDepth);
        space.Solver.DynamicTree.AddProxy(mesh, active: false);
        space.Land.Add(mesh);
    }

    private void LeaveLand()
    {
        if (mesh == null) return;
        space.Solver.DynamicTree.RemoveProxy(mesh);
        space.Land.Remove(mesh);
        (mesh, source) = (null, null);
    }

    /// <summary>Moves the solver's body. True if it was elsewhere before.</summary>
    private bool PutAt(Vector3 position, Quaternion rotation, bool always = false)
    {
        if (!always && (Vector3)Rigid.Position == position && (Quaternion)Rigid.Orientation == rotation) return false;
        Rigid.Data.Orientation = rotation;
        Rigid.Position = position;
        return true;
    }
}
