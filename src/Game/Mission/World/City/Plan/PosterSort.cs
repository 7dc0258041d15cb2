namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>Masthead is the newspaper's name.</summary>
public enum PosterSort { Advert, Bill, Headline, Masthead }
