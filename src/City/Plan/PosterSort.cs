namespace Halyard.City.Plan;

/// <summary>Masthead is the newspaper's name.</summary>
public enum PosterSort { Advert, Bill, Headline, Masthead }
