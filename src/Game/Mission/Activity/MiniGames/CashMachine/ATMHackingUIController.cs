using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>Tracks the path on the screen and whether the handle is still on it.</summary>
public interface IATMHackingUIController : IUIController
{
    void SetCriticalDistance(float value);

    void SetScheme(Vector2[] newScheme);

    /// <summary>Moves the handle by stick or keys.</summary>
    void Steer(Vector2 wish, float seconds);

    /// <summary>Whether the handle has stayed on the path since the last call, however fast it went.</summary>
    bool CheckDistance();

    /// <summary>Whether it has reached the end.</summary>
    bool CheckDestination();

    /// <param name="seconds">That are left.</param>
    /// <param name="stars">That would be earned now.</param>
    void SetTime(float seconds, int stars);

    /// <summary>Puts the handle back to the beginning of the path.</summary>
    void ResetScheme();
}

public sealed class ATMHackingUIController : PausingUIController, IATMHackingUIController
{
    /// <summary>Step size along the handle's movement, as a fraction of the critical distance.</summary>
    private const int DeltaCount = 10;

    /// <summary>Speed in reference pixels a second, and the factor past a corner, where one has to turn.</summary>
    private const float SteerSpeed = 460, BeyondCorner = 0.35f;

    /// <summary>A stick within this angle of the path follows it, and returns to its middle at this rate.</summary>
    private const float AlongPath = 0.77f, Centring = 5;

    [Inject] private IATMHackingView view = null!;

    private Vector2[] scheme = [], directions = [];
    private float[] distances = [];
    private float criticalDistance, criticalDelta;
    private Vector2 lastPosition;

    public void SetCriticalDistance(float value) => (criticalDistance, criticalDelta) = (value, value / DeltaCount);

    public void SetScheme(Vector2[] newScheme)
    {
        scheme = newScheme;
        directions = new Vector2[Math.Max(0, scheme.Length - 1)];
        distances = new float[directions.Length];
        for (int i = 0; i < directions.Length; i++)
            (directions[i], distances[i]) = ((scheme[i + 1] - scheme[i]).Unit(), Vector2.Distance(scheme[i], scheme[i + 1]));
        view.CreateGraphicScheme(scheme, 2 * criticalDistance);
        lastPosition = view.HandlePosition;
    }

    public void Steer(Vector2 wish, float seconds)
    {
        if (wish == Vector2.Zero || view.IsDragged) return;
        wish /= MathF.Max(1, wish.Length());
        var (handle, towards) = (view.HandlePosition, wish.Unit());
        var (step, best) = (wish, AlongPath);
        for (int i = 0; i < directions.Length; i++)
        {
            float along = Vector2.Dot(directions[i], towards);
            // A corner leads him a little way past it, slowly.
            if (MathF.Abs(along) < best || AtmPathVisual.DistanceTo(handle, scheme[i], scheme[i + 1]) > criticalDistance) continue;
            best = MathF.Abs(along);
            var way = handle - scheme[i];
            float done = Vector2.Dot(directions[i], way);
            bool isBeyond = along > 0 ? done > distances[i] : done < 0;
            var aside = way - directions[i] * done;
            step = directions[i] * (MathF.Sign(along) * wish.Length() * (isBeyond ? BeyondCorner : 1)) - aside * (Centring / SteerSpeed);
        }
        view.MoveHandle(handle + step * (SteerSpeed * seconds));
    }

    public bool CheckDistance()
    {
        var position = view.HandlePosition;
        var (way, distance) = ((position - lastPosition).Unit(), Vector2.Distance(lastPosition, position));
        for (float done = 0; done < distance; done += criticalDelta)
            if (!IsOnPath(lastPosition + way * done)) return false;
        lastPosition = position;
        return IsOnPath(position);
    }

    public bool CheckDestination() => scheme.Length > 0 && Vector2.Distance(view.HandlePosition, scheme[^1]) < criticalDistance;

    public void SetTime(float seconds, int stars) => view.SetTime((int)MathF.Max(0, seconds), stars);

    public void ResetScheme()
    {
        view.ResetPosition();
        lastPosition = view.HandlePosition;
    }

    private bool IsOnPath(Vector2 point)
    {
        for (int i = 0; i < directions.Length; i++)
            if (Accepts(i, point)) return true;
        return false;
    }

    /// <summary>Whether a segment contains a point: a band with a disc at its beginning.</summary>
    private bool Accepts(int segment, Vector2 point)
    {
        var way = point - scheme[segment];
        float along = Vector2.Dot(directions[segment], way);
        if (along < 0) return way.Length() < criticalDistance;
        return along <= distances[segment] && (way - directions[segment] * along).Length() <= criticalDistance;
    }
}
