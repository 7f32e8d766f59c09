namespace Source.Bot;

/// <summary>The context with which an action of the bot decides whether to send its request.</summary>
public sealed class CorvaneRequestContext(CorvaneRequestSharedContext shared) : ISimulationTestContext
{
    public CorvaneRequestSharedContext shared { get; } = shared;

    public Random random => shared.random;

    public void BeginBatch() => shared.ClearBuffer();

    public void EndBatch() => shared.ApplyBuffer();

    /// <inheritdoc cref="CorvaneRequestSharedContext.Enough(ItemStack, int)"/>
    public bool Enough(ItemStack stack, int priority) => shared.Enough(stack, priority);

    /// <inheritdoc cref="CorvaneRequestSharedContext.Enough(IEnumerable{ItemStack}, int)"/>
    public bool Enough(IEnumerable<ItemStack> stacks, int priority) => shared.Enough(stacks, priority);
}
