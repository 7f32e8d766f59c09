namespace Corvane.Tests;

/// <summary>The collection of tests that replace the shared logic of the whole process. No other tests run at the same time.</summary>
[CollectionDefinition(nameof(WholeProcess), DisableParallelization = true)]
public sealed class WholeProcess;
