/*
 * Two levels of priority; a value left unset is Standard, which is 0.
 */
namespace Halyard.City.Paths;

public enum SpawnPriority { Standard = 0, High = 5 }
