namespace Corvane.Gui.Shell;

/// <summary>Lets the player choose the language. A picture of a postman says hello in the selected one.</summary>
public sealed class SettingsLangScreen : UIScreen, IScreenSetup
{
    /// <summary>The height of a card and the space below it, in UI units. There are two cards in a row.</summary>
    const float CardHeight = 96, Gap = 22;

    static readonly Lkey Language = "Language";
    static readonly Lkey Hello = "Hello!";
    static readonly Lkey Done = "Done";

    readonly SimpleList _list = new()
    {
        prefab = () => new SettingsLangItemView(),
        With = [new Grid { CellSize = new(392, CardHeight), Gap = new(20, Gap), Columns = 2, Align = new(.5f, 1) }]
    };
    readonly Figure _postman = new Figure(App.Assets.Get<Sprite>("sam"), 980).OnFoot(350, 1400);
    readonly Label _greeting = Lettering.Plain("", 60);
    readonly Panel _postmanAndBubble;
    readonly Popup _popup = new Popup("", 920, 0).Titled(Language);

    /// <summary>The index of the selected language, or -1 if the list doesn't contain the player's language.</summary>
    int _selectedIndex;

    public SettingsLangScreen()
    {
        _popup.Closing = Close;
        ApplyButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => Apply().Forget() }.Localized(Done);
        _list.OnClickItem = Select;
        _postmanAndBubble = new()
        {
            With = [new FadingPart()],
            Children = [_postman, new Bubble(_greeting) { Padding = new(52, 30), TailLength = 36 }.Over(350, 404)]
        };
        _popup.Content.Add(_list.At(34, 80, 824, 0), ApplyButton.Sized(400, 108).In(Anchor.Bottom, new(0, 0, 0, 28)));
        Children = [_postmanAndBubble.In(Anchor.Fill), _popup];
    }

    public BlockButton ApplyButton { get; }

    public IEnumerable<SettingsLangItemView> Languages => _list.Elements<SettingsLangItemView>();

    static Locale[] All => GlobalConfigs.Instance.locales;

    public async Task Setup()
    {
        _list.SetData(All);
        // Besides the cards, the popup needs space for its frame, the title and the button.
        int rows = (All.Length + 1) / 2;
        _popup.Rect.Size = new(_popup.Rect.Size.X, 270 + rows * (CardHeight + Gap));
        _selectedIndex = -1;
        Select(Array.IndexOf(All, Locale.current));
        // The screen opens only when this large picture is loaded. If that fails, the figure shows the small one.
        _postman.Person = await App.Assets.LoadAsync<Sprite>("samFigure");
    }

    /// <summary>Moves the popup to the right, so that there is space for the postman. In narrow windows, hides him instead.</summary>
    protected override void Arrange()
    {
        bool hasSpace = ScreenWidth > 1640;
        _postmanAndBubble.Object.Active = hasSpace;
        _popup.Rect.Position = new(hasSpace ? 170 : 0, -10);
    }

    void Select(int index)
    {
        if (index == _selectedIndex || index < 0)
            return;
        _list.GetElement<SettingsLangItemView>(_selectedIndex)?.SetSelected(false);
        _selectedIndex = index;
        _list.GetElement<SettingsLangItemView>(index)!.SetSelected(true);
        _greeting.Text = Hello.ToLocalizedString(All[index].isoCode);
    }

    async Task Apply()
    {
        if (Locked)
            return;
        if (_selectedIndex >= 0 && All[_selectedIndex] is var chosen && chosen != Locale.current)
        {
            Locale.SetLocale(chosen);
            using (ScreenController.LockScreen())
                await new Status.UpdateSettings { langISO = chosen.isoCode };
        }
        Close();
    }
}
