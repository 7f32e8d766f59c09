namespace Corvane.Trade;

/// <summary>On the model of a hydroplane: tells which part of it flies.</summary>
public sealed class HydroplaneShadowRenderer : Component
{
    public required SceneObject mainRoot { get; init; }
}
