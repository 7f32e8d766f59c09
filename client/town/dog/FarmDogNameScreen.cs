/*
 * Setup fills the field with the dog's present name, and a click on OK sends the filtered text as
 * a FarmDog.SetName command before the screen closes.
 */
namespace Corvane.Gui.Town;

/// <summary>The screen in which the player names the dog.</summary>
public sealed class FarmDogNameScreen : PopupScreen, IScreenSetup
{
    static readonly Lkey Header = "What shall we call him?";

    public FarmDogNameScreen() : base(Header, 720, 480)
    {
        OkButton = new BlockButton(Tone.Leaf) { FontSize = 40, Clicked = () => OnClickOk().Forget() }.Localized(GlobalKeys.Ok);
        Content.Add(
            Icons.Image("dog", 190).In(Anchor.Top, new(0, 50, 0, 0)),
            NameInputField.In(Anchor.Bottom, new(0, 0, 0, 146)),
            OkButton.Sized(320, 96).In(Anchor.Bottom, new(0, 0, 0, 30)));
    }

    public NameInputField NameInputField { get; } = new() { characterLimit = 16, Rect = { Size = new(460, 76) } };

    public BlockButton OkButton { get; }

    public Task Setup()
    {
        NameInputField.text = FarmDog.InstanceReadonly.DogName;
        return Task.CompletedTask;
    }

    async Task OnClickOk()
    {
        string name = NameInputField.text;
        // A blank name, such as three spaces, sends nothing, so the dog keeps its old name, but
        // the screen still closes. Otherwise, it stays open until the command has completed.
        if (!string.IsNullOrWhiteSpace(name))
            await new FarmDog.SetName { newName = ObsceneFilter.Filter(name, checkWithoutSpaces: true) };
        Close();
    }
}
