namespace Corvane;

/// <summary>A bank offer of one run of an event, running or finished.</summary>
public interface IEventBankOffer
{
    string? guid { get; }
}
