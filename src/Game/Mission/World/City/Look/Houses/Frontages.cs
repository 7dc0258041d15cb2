namespace Halyard.Game.Mission.World.City.Look.Houses;

/// <summary>Goes along a wall's ground floor from the left, without garbage.</summary>
internal struct Frontages(HouseWall wall)
{
    public Frontage Current { get; private set; }

    public readonly Frontages GetEnumerator() => this;

    public bool MoveNext()
    {
        int next = Current.FirstRoom + Current.Rooms;
        if (next < wall.Rooms) Current = wall.FrontageAt(next);
        return next < wall.Rooms;
    }
}
