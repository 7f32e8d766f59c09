namespace Corvane;

/// <summary>The progress or result of an offer that belongs to one run of an event.</summary>
public interface IEventBankOffer
{
    string? guid { get; }
}
