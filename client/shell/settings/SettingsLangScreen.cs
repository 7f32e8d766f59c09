namespace Corvane.Gui.Shell;

/// <summary>Lets the player choose the language. A picture of a postman says hello in the selected one.</summary>
public sealed class SettingsLangScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Language = "Language";
    static readonly Lkey Hello = "Hello!";
    static readonly Lkey Done = "Done";

    readonly SimpleList _list = new()
    {
        prefab = () => new SettingsLangItemView(),
        With = [new Grid { CellSize = new(392, 96), Gap = new(20, 22), Columns = 2, Align = new(.5f, 1) }]
    };
    readonly Figure _postman = new Figure(App.Assets.Get<Sprite>("sam"), 980).OnFoot(350, 1400);
    readonly Label _greeting = Lettering.Plain("", 60);
    readonly Panel _person;
    readonly Popup _popup = new("", 920, 0);
    int _selectedIndex;

    public SettingsLangScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Language);
        ApplyButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => Apply().Forget() }.Localized(Done);
        _list.OnClickItem = Select;
        _person = new()
        {
            With = [new FadingPart()],
            Children = [_postman, new Bubble(_greeting) { Padding = new(52, 30), TailLength = 36 }.Over(350, 404)]
        };
        _popup.Content.Add(_list.At(34, 80, 824, 0), ApplyButton.Sized(400, 108).In(Anchor.Bottom, new(0, 0, 0, 28)));
        Children = [_person.In(Anchor.Fill), _popup];
    }

    public BlockButton ApplyButton { get; }

    public IEnumerable<SettingsLangItemView> Languages => _list.Elements<SettingsLangItemView>();

    static Locale[] All => GlobalConfigs.Instance.locales;

    public async Task Setup()
    {
        _list.SetData(All);
        _popup.Rect.Size = new(_popup.Rect.Size.X, 270 + (All.Length + 1) / 2 * 118);
        _selectedIndex = -1;
        Select(Array.IndexOf(All, Locale.current));
        _postman.Person = await App.Assets.LoadAsync<Sprite>("samFigure");
    }

    /// <summary>Hides the picture of a postman in narrow windows, because there is no space for it.</summary>
    protected override void Arrange()
    {
        _person.Object.Active = ScreenWidth > 1640;
        _popup.Rect.Position = new(_person.Object.Active ? 170 : 0, -10);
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
