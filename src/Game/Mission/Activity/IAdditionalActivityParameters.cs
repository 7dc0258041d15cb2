namespace Halyard.Game.Mission.Activity;

public interface IAdditionalActivityParameters;
