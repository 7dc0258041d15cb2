namespace Halyard.Engine.Physics;

/// <summary>Lets streamed colliders into the space a few shapes a step, so that a new part of the city costs no frame.</summary>
internal sealed class Arrivals(PhysicsSpace space)
{
    /// <summary>Shapes a step: about half a millisecond.</summary>
    private const int Most = 250;

    private readonly Queue<ISettles> waiting = new();
    private readonly Queue<Solid> entering = new();

    public void Add(Collider collider) => waiting.Enqueue(collider);

    /// <summary>The triangles of a mesh come in several steps.</summary>
    public void Add(Solid mesh) => entering.Enqueue(mesh);

    public void Enter()
    {
        int left = Most;
        while (left > 0)
        {
            if (entering.TryPeek(out var mesh))
            {
                left -= mesh.Lay(left);
                if (mesh.IsComplete) entering.Dequeue();
            }
            else if (waiting.TryDequeue(out var collider))
            {
                space.Settle(collider);
                left--;
            }
            else return;
        }
    }
}
