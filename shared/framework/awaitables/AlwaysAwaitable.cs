/*
 * Lets awaiting code go on without suspending: IsCompleted is true, and OnCompleted runs the
 * continuation inside the call.
 */
namespace Corvane;

/// <summary>An awaitable that is already completed.</summary>
public sealed class AlwaysAwaitable : Awaitable
{
    public static readonly AlwaysAwaitable Instance = new();

    public override bool IsCompleted => true;

    public override void OnCompleted(Action continuation) => continuation();

    public override void Cancel(Action continuation) { }
}
