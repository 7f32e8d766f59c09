namespace Corvane;

/// <summary>An object that raises an event when it has changed.</summary>
public interface IChangeEvent
{
    event Action OnChange;
}
