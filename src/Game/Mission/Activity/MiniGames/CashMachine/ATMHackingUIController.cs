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

    /// <summary>Moves the handle as a stick or keys would have it.</summary>
    void Steer(Vector2 wish, float seconds);

    /// <summary>False if the handle has left the path since the last question, however fast it went.</summary>
    bool CheckDistance();

    /// <summary>Whether it has reached the end.</summary>
    bool CheckDestination();

    /// <param name="seconds">That are left.</param>
    /// <param name="stars">That would be earned now.</param>
    void SetTime(float seconds, int stars);

    /// <summary>Back to the beginning.</summary>
    void ResetScheme();
}

public sealed class ATMHackingUIController : PausingUIController, IATMHackingUIController
{
    /// <summary>The way of the handle is looked at in steps of this part of the critical distance.</summary>
    private const int DeltaCount = 10;

    /// <summary>Reference pixels a second, and the share of them that is left beyond a corner, where one has to turn.</summary>
    private const float SteerSpeed = 460, BeyondCorner = 0.35f;

    /// <summary>A stick that points within 40 degrees along the path follows it, and comes back to its middle so many times a second.</summary>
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
            if (MathF.Abs(along) < best || !Accepts(i, handle)) continue;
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

    /// <summary>A segment is a band with a disc at its beginning. Beyond its end the next one takes over.</summary>
    private bool Accepts(int segment, Vector2 point)
    {
        var way = point - scheme[segment];
        float along = Vector2.Dot(directions[segment], way);
        if (along < 0) return way.Length() < criticalDistance;
        return along <= distances[segment] && (way - directions[segment] * along).Length() <= criticalDistance;
    }
}
