/*
 * Turns each animation request into an entry of a list, so that a test can read which states the
 * gate was sent to and in which order, while the visible model is still built from the "riverGate"
 * asset.
 */
namespace Corvane.Client.Tests;

/// <summary>The gate in <see cref="SampleTale"/>. It records its animations instead of playing them.</summary>
sealed class SampleGate : Component, IAnimation
{
    public const string Stand = "stand", Ring = "ring", Open = "open";

    public List<string> Played { get; } = [];

    public IEnumerable<string> StateNames => [Stand, Ring, Open];

    /// <summary>
    /// The last requested name counts as the current state: null before the first Play, "ring"
    /// after "stand" and "ring".
    /// </summary>
    public string? StateName => Played.LastOrDefault();

    [Template(SampleTale.GateModel)]
    public static async Task<SampleGate> Create() => new() { Children = [await Engine.App.Assets.BuildAsync("riverGate")] };

    public void Play(string name, float time = 0, Action? done = null, float speed = 1) => Played.Add(name);

    public IAwaitable WaitForEnd() => AlwaysAwaitable.Instance;
}
