namespace Corvane;

/// <summary>Tells when what it holds has changed.</summary>
public interface IChangeEvent
{
    event Action OnChange;
}
