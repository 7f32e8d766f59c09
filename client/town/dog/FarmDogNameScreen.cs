namespace Corvane.Gui.Town;

/// <summary>The screen in which the player names the dog.</summary>
public sealed class FarmDogNameScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Header = "What shall we call him?";

    readonly Popup _popup = new("", 720, 480);

    public FarmDogNameScreen()
    {
        OkButton = new BlockButton(Tone.Leaf)
        {
            FontSize = 40,
            Clicked = () => OnClickOk().Forget(),
            Rect = { Anchor = Anchor.Bottom, Position = new(0, 30), Size = new(320, 96) }
        }.Localized(GlobalKeys.Ok);
        _popup.Board.Localized(Header);
        _popup.Closing = Close;
        var face = Icons.Image("dog", 190);
        face.Rect.Anchor = Anchor.Top;
        face.Rect.Position = new(0, -50);
        NameInputField.Rect.Anchor = Anchor.Bottom;
        NameInputField.Rect.Position = new(0, 146);
        foreach (var part in (UIComponent[])[face, NameInputField, OkButton])
            _popup.Content.Object.AddChild(part);
        Children = [_popup];
    }

    public NameInputField NameInputField { get; } = new() { characterLimit = 16, Rect = { Size = new(460, 76) } };

    public BlockButton OkButton { get; }

    public Task Setup()
    {
        NameInputField.text = FarmDog.InstanceReadonly.DogName;
        return Task.CompletedTask;
    }

    /// <summary>Saves the name. If the input is empty, the dog keeps its current name.</summary>
    async Task OnClickOk()
    {
        string name = NameInputField.text;
        if (!string.IsNullOrWhiteSpace(name))
            await new FarmDog.SetName { newName = ObsceneFilter.Filter(name, checkWithoutSpaces: true) };
        Close();
    }
}
