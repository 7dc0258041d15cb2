namespace Halyard.City.Plan;

/// <summary>How a block is built up. The forms from Green on stay open.</summary>
public enum BlockForm { Row, Tower, House, Slab, Shed, Stack, Green, Wild, Field, Heath, Dry, Beach, Plaza, Apron }
