/*
 * TrafficLights works one out per line and enables only matching lenses.
 */
namespace Halyard.Game.Mission.Traffic.Intersections;

public enum SignalColour { Green, Amber, Red }
