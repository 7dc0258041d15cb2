namespace Halyard.Engine.Animation;
public sealed class Liveliness { internal void Apply(Animator a, float delta) {} }
