namespace Corvane.Gallery;

/// <summary>A page of the game's own parts, in each of its languages. Its template is a method that waits for <see cref="SampleGame"/>.</summary>
public abstract class GamePage : Page, ILStringListener
{
    void ILStringListener.LstringChange()
    {
        Clear();
        Fonts.Prefer(Locale.current!.isoCode2Chars);
        Add("Language", Line([.. SampleGame.Locales.Select(LanguageButton)]));
        Fill();
    }

    /// <summary>Adds the sections, in the language of the moment.</summary>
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
