namespace Corvane.Gallery;

/// <summary>A page that shows parts of the game, in any language.</summary>
/// <remarks>The method that creates the page must first await <see cref="SampleGame.StartAsync"/>.</remarks>
public abstract class GamePage : Page, ILStringListener
{
    void ILStringListener.LstringChange()
    {
        Clear();
        Add("Language", Line([.. SampleGame.Locales.Select(LanguageButton)]));
        Fill();
    }

    /// <summary>Adds the sections in the current language. Called when the page opens, and after each change of language.</summary>
    protected abstract void Fill();

    protected override void OnEnable()
    {
        base.OnEnable();
        Locale.Subscribe(this);
        OwnWhileEnabled(() => Locale.Unsubscribe(this));
        ((ILStringListener)this).LstringChange();
    }

    static BlockButton LanguageButton(Locale locale) => new(locale == Locale.current ? Tone.Leaf : Tone.Milk, locale.name)
    {
        FontSize = 28,
        Clicked = () => Locale.SetLocale(locale),
        Rect = { Size = new(220, 72) },
    };
}
