namespace Halyard.City.Plan;

/// <summary>Where a thing has a poster: metres to the right, up and ahead of its middle, and degrees that it looks to the right.</summary>
public sealed record PosterPlan(PosterSort Sort, float[] At, float Width, float Turn = 0);
