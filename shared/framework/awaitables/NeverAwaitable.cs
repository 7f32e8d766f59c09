/*
 * Keeps awaiting code suspended for good: IsCompleted is false, and OnCompleted drops the
 * continuation without storing it.
 */
namespace Corvane;

/// <summary>An awaitable that never completes.</summary>
public sealed class NeverAwaitable : Awaitable
{
    public static readonly NeverAwaitable Instance = new();

    public override bool IsCompleted => false;

    public override void OnCompleted(Action continuation) { }

    public override void Cancel(Action continuation) { }
}
