namespace Corvane;

/// <summary>Is told when a text that it follows has changed, or when the language has.</summary>
public interface ILStringListener
{
    void LstringChange();
}
