namespace Halyard.Game.Common.Ids;

/// <summary>A component with the id of its object. Whoever touches or hits a collider looks for it there and above.</summary>
public interface IWithID
{
    int ID { get; }
}
