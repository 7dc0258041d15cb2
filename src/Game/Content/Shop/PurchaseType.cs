namespace Halyard.Game.Content;

/// <summary>Payment in a currency of the game, or with real money through the store.</summary>
public enum PurchaseType { Currency = 0, Iap = 1 }
