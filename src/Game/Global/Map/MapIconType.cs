namespace Halyard.Game.Global.Map;

public enum MapIconType { PlayerIcon = 10 }
