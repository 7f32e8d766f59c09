namespace Corvane.Story;

/// <summary>An object that reacts when the hand of a tutorial passes over it, for example a field that shows how it is sown.</summary>
public interface IHandTarget
{
    void OverHand();
}
