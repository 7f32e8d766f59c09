namespace Corvane.Kit;

/// <summary>A postage stamp with the picture and the amount of a reward.</summary>
public sealed class Stamp : UIComponent
{
    static readonly Color[] Colors = [Color.Hex(0xF9DDA0), Color.Hex(0xD9C6F0), Color.Hex(0xCFE6A8), Color.Hex(0xBFE0F5)];

    /// <param name="icon">The name of the reward's icon.</param>
    /// <param name="index">The index of the stamp on its card, which determines its colour and in which direction it is tilted.</param>
    public Stamp(string icon, int amount, int index)
    {
        With = [new StampShape(Colors[index % Colors.Length]).Drawn()];
        Children = [Icons.Image(icon, 118).On(Anchor.Top, y: 80), Lettering.Outlined($"{amount}", 38).On(Anchor.Top, y: 152)];
        // Stamps are glued on a little crookedly.
        Object.Angles = new(0, 0, index % 2 == 0 ? 1.5f : -2);
    }
}
