namespace Corvane.Tests;

/// <summary>For tests of what all players of a process share. No others run meanwhile.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
