namespace Halyard.City.Plan;

/// <summary>A poster's position on a thing: metres to the right, up and ahead of its middle, and its heading in degrees to the right.</summary>
public sealed record PosterPlan(PosterSort Sort, float[] At, float Width, float Turn = 0);
