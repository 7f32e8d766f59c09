namespace Corvane.Tests;

/// <summary>The collection of tests that change state shared by all players of the process. No other tests run at the same time.</summary>
[CollectionDefinition(nameof(NotParallel), DisableParallelization = true)]
public sealed class NotParallel;
