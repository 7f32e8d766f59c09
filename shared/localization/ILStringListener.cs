namespace Corvane;

/// <summary>An object that is notified when a text or the language has changed.</summary>
public interface ILStringListener
{
    void LstringChange();
}
