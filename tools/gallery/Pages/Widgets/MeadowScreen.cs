namespace Corvane.Gallery;

/// <summary>An example of a screen that covers the whole window.</summary>
/// <remarks>Players can't click outside the screen, so a click on the meadow in its background closes it.</remarks>
public sealed class MeadowScreen : UIScreen, IScreenSetup
{
    static readonly SampleText Words = new(
        "A click on the grass closes this screen, and one on this card doesn't.",
        "Нажатие на траву закроет этот экран, а на карточку нет.",
        "草をクリックすると画面が閉じます。カードでは閉じません。");

    readonly Label _words = Lettering.Sentence("", 34).Centred();

    public MeadowScreen()
    {
        var card = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 36, 9) }], Rect = { Size = new(640, 260) } };
        card.Add(_words.At(40, 30, 560, 190));
        Children =
        [
            new Panel { With = [new ShapeImage { Shape = new MeadowShape() }, new OutsideClickButton()], Rect = { Anchor = Anchor.Fill, Margins = 0 } },
            card
        ];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public Task Setup()
    {
        _words.Localized(Words);
        return Task.CompletedTask;
    }
}
