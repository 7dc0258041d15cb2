namespace Halyard.Game.Common.Ids;

/// <summary>A component that says which thing its object is. Whoever touches or hits a collider looks for it there and above.</summary>
public interface IWithID
{
    int ID { get; }
}
