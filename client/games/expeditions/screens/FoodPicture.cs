using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>Food on a plate, without a card. Its amount is the energy that the player gets for eating it.</summary>
public sealed class FoodPicture : ItemPicture
{
    readonly Amount _energy = new("expeditionEnergy", "", 32);

    public FoodPicture()
    {
        Foreground = [new Pill(54, _energy).On(Anchor.Top, y: 226)];
        var plate = new PlateShape(Palette.White, 112) { HasShadow = true, Line = (Palette.Biscuit, 4) }.Drawn();
        Children = [plate.Sized(224, 224).On(Anchor.Top, y: 126), Icon.Sized(164, 164).On(Anchor.Top, y: 122)];
    }

    public override UIComponent[] Foreground { get; }

    public override void SetAmount(int amount) => _energy.Label.Localized((LString)$"+{amount:N0}");
}
