namespace Halyard.Engine.Animation;
public sealed class FootPlacement { internal void Apply(Animator a, float delta) {} }
