namespace Halyard.City.Plan;

/// <summary>Kinds of posters. Masthead is the newspaper's name.</summary>
public enum PosterSort { Advert, Bill, Headline, Masthead }
