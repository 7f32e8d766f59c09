namespace Corvane.Tests;

/// <summary>Tests that replace what all others share. They run alone, when those are done.</summary>
[CollectionDefinition(nameof(WholeProcess), DisableParallelization = true)]
public sealed class WholeProcess;
