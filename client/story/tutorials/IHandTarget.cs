namespace Corvane.Story;

/// <summary>Something in the world that answers when the hand of a tutorial passes over it.</summary>
public interface IHandTarget
{
    void OverHand();
}
