/*
 * Tells owning from renting; a shop item that sets neither counts as owned, since Own is 0.
 */
namespace Halyard.Game.Content;

public enum OwnershipType { Own = 0, Rent = 1 }
