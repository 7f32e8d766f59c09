namespace Corvane;

/// <summary>The state that a generator keeps during one refresh of the market.</summary>
public interface IMarketGeneratorContext;
