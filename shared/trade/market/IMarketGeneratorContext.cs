namespace Corvane;

/// <summary>What a generator remembers while one renewal lasts.</summary>
public interface IMarketGeneratorContext;
