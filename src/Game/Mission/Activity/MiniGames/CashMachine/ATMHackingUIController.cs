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

    /// <summary>How far the penny is too fast for a corner: from 0, where it stops there by itself, to 1, where hardly anybody gets round.</summary>
    float Heat { get; }

    /// <summary>Pushes the handle by stick or keys. It gathers speed, and has to be braked before a corner.</summary>
    void Steer(Vector2 wish, float seconds);

    /// <summary>Whether the handle has stayed on the path since the last call, however fast it went.</summary>
    bool CheckDistance();

    /// <summary>Whether it has reached the end.</summary>
    bool CheckDestination();

    /// <param name="seconds">That are left.</param>
    /// <param name="stars">That would be earned now.</param>
    void SetTime(float seconds, int stars);

    /// <summary>Puts a handle that has left the path back: to the beginning if it was dragged, else to the last corner that it had passed.</summary>
    void ResetScheme();
}

public sealed class ATMHackingUIController : PausingUIController, IATMHackingUIController
{
    /// <summary>Step size along the handle's movement, as a fraction of the critical distance.</summary>
    private const int DeltaCount = 10;

    /// <summary>The highest speed by stick or keys, in reference pixels a second, and how fast it builds up and is braked.</summary>
    private const float TopSpeed = 1000, Push = 900, Brake = 2600;

    /// <summary>Rate at which the penny loses the speed that carries it out of a corner.</summary>
    private const float Grip = 8;

    /// <summary>Cosine of the angle to the path within which a stick follows it, and the rate at which the penny returns to its middle.</summary>
    private const float AlongPath = 0.6f, Centring = 3;

    /// <summary>Distance in critical ones within which a corner pulls the penny, and the share of its top speed at which it gets there.</summary>
    private const float CornerReach = 2.5f, CornerPull = 0.2f;

    /// <summary>The heat up to which a corner catches a penny that is pushed on. Whoever turns in time gets round as fast.</summary>
    private const float CaughtHeat = 0.75f;

    [Inject] private IATMHackingView view = null!;

    private Vector2[] scheme = [], directions = [];
    private float[] distances = [];
    private float criticalDistance, criticalDelta;
    private Vector2 lastPosition, velocity;

    /// <summary>Number of the last corner round which keys or stick have brought the penny.</summary>
    private int passed;

    public float Heat => Math.Clamp(velocity.Length() / (criticalDistance * Grip) - 1, 0, 1);

    public void SetCriticalDistance(float value) => (criticalDistance, criticalDelta) = (value, value / DeltaCount);

    public void SetScheme(Vector2[] newScheme)
    {
        scheme = newScheme;
        directions = new Vector2[Math.Max(0, scheme.Length - 1)];
        distances = new float[directions.Length];
        for (int i = 0; i < directions.Length; i++)
            (directions[i], distances[i]) = ((scheme[i + 1] - scheme[i]).Unit(), Vector2.Distance(scheme[i], scheme[i + 1]));
        view.CreateGraphicScheme(scheme, 2 * criticalDistance);
        (lastPosition, velocity, passed) = (view.HandlePosition, Vector2.Zero, 0);
    }

    public void Steer(Vector2 wish, float seconds)
    {
        if (view.IsDragged)
        {
            (velocity, passed) = (Vector2.Zero, 0);
            view.ShowHeat(0);
            return;
        }
        wish /= MathF.Max(1, wish.Length());
        var handle = view.HandlePosition;
        // Where no line leads, a push only brakes the penny, or rolls it gently to a corner close by from which one does.
        if (wish != Vector2.Zero && FindLine(handle, wish.Unit()) < 0) wish = FindCorner(handle, wish.Unit()) * CornerPull;
        var towards = wish == Vector2.Zero ? velocity : wish;
        int line = FindLine(handle, towards.Unit());
        float left = MathF.Exp(-Grip * seconds);
        if (line >= 0)
        {
            var (way, direction) = (handle - scheme[line], directions[line]);
            float done = Vector2.Dot(direction, way), speed = Vector2.Dot(direction, velocity), ahead = Vector2.Dot(direction, towards);
            var aside = velocity - direction * speed;
            float goal = wish == Vector2.Zero ? 0 : MathF.Sign(ahead) * wish.Length() * TopSpeed;
            // Past a corner only the grip holds it.
            if (ahead > 0 ? done > distances[line] : done < 0) speed *= left;
            else speed = Numbers.Toward(speed, goal, (speed * goal < 0 ? Brake : Push) * seconds);
            velocity = direction * speed + (IsAtFirstCorner(handle) ? Vector2.Zero : aside * left);
            handle -= (way - direction * done) * (Centring * seconds);
            int corner = CornerPassed(line, done, Vector2.Dot(direction, velocity) * seconds);
            if (corner > 0 && corner < directions.Length) (handle, velocity) = (scheme[corner], Vector2.Zero);
        }
        view.MoveHandle(handle + velocity * seconds);
        view.ShowHeat(Heat);
    }

    public bool CheckDistance()
    {
        var position = view.HandlePosition;
        var (way, distance) = ((position - lastPosition).Unit(), Vector2.Distance(lastPosition, position));
        for (float done = 0; done < distance; done += criticalDelta)
            if (!IsOnPath(lastPosition + way * done)) return false;
        lastPosition = position;
        if (!IsOnPath(position)) return false;
        if (!view.IsDragged && passed + 1 < directions.Length && HasTurned(passed + 1, position)) passed++;
        return true;
    }

    public bool CheckDestination() => scheme.Length > 0 && Vector2.Distance(view.HandlePosition, scheme[^1]) < criticalDistance;

    public void SetTime(float seconds, int stars) => view.SetTime((int)MathF.Max(0, seconds), stars);

    public void ResetScheme()
    {
        view.ResetPosition(passed);
        (lastPosition, velocity) = (view.HandlePosition, Vector2.Zero);
    }

    /// <summary>
    /// Corners catch a penny that is not too fast for them. The first does so however fast it comes, so that one learns there how to turn.
    /// </summary>
    /// <param name="line">The segment on which it moves.</param>
    /// <param name="done">Its way from the beginning of that.</param>
    /// <param name="step">What it is about to add.</param>
    /// <returns>The end of the segment that catches it, or 0.</returns>
    private int CornerPassed(int line, float done, float step)
    {
        float length = distances[line];
        if (line == 0) return done + step > length ? 1 : 0;
        if (Heat > CaughtHeat || done < 0 || done > length) return 0;
        return done + step > length ? line + 1 : done + step < 0 ? line : 0;
    }

    /// <returns>The segment here that lies best along a direction, or -1.</returns>
    private int FindLine(Vector2 handle, Vector2 towards)
    {
        var (line, best) = (-1, AlongPath);
        for (int i = 0; i < directions.Length; i++)
        {
            float along = MathF.Abs(Vector2.Dot(directions[i], towards));
            if (along >= best && AtmPathVisual.DistanceTo(handle, scheme[i], scheme[i + 1]) <= criticalDistance) (line, best) = (i, along);
        }
        return line;
    }

    /// <returns>The direction of a corner close by from which a segment leads that way, or zero.</returns>
    private Vector2 FindCorner(Vector2 handle, Vector2 towards)
    {
        for (int i = 1; i < directions.Length; i++)
        {
            bool leadsThere = Vector2.Dot(directions[i], towards) >= AlongPath || -Vector2.Dot(directions[i - 1], towards) >= AlongPath;
            if (leadsThere && Vector2.Distance(handle, scheme[i]) < CornerReach * criticalDistance) return (scheme[i] - handle).Unit();
        }
        return Vector2.Zero;
    }

    /// <summary>Whether the penny is round a corner or rests there. One that only shoots past it is not.</summary>
    private bool HasTurned(int corner, Vector2 handle)
        => handle == scheme[corner] || (Accepts(corner, handle) && Vector2.Dot(directions[corner], handle - scheme[corner]) > criticalDistance);

    private bool IsAtFirstCorner(Vector2 handle) => scheme.Length > 2 && Vector2.Distance(handle, scheme[1]) <= criticalDistance;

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
