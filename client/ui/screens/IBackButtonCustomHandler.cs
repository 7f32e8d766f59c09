namespace Corvane.Gui;

/// <summary>A screen that decides itself what the back key does.</summary>
public interface IBackButtonCustomHandler
{
    /// <returns>Whether it has taken the key.</returns>
    bool HandleBackClick();
}
