/*
 * Builds its layers once in the constructor; SetData then only swaps the sprite and the count
 * text, so one view can show stack after stack.
 */
namespace Corvane.Gui.Games;

/// <summary>A pocket of the player's bag on expeditions, with an item and its amount.</summary>
public sealed class ExpeditionPocketView : UIComponent, IDataView<ItemStack>
{
    public static readonly Vector2 Size = new(244, 310);

    readonly Image _picture = Icons.Image("question", 214);
    readonly Label _count = Lettering.Plain("", 38);

    public ExpeditionPocketView()
    {
        Rect.Size = Size;
        // The dark inside of the pocket.
        var hollow = new Panel { With = [new ShapeImage { Shape = new PlateShape(Tone.Berry.Lip.Fade(.55f), 60), TakesPointers = false }] };
        var pocket = new Panel { With = [new ShapeImage { Shape = new PocketShape(Tone.Berry), TakesPointers = false }] };
        With = [new Button()];
        // Order matters: the picture reaches down to 96 + 107 = 203, and the pocket, added after
        // it from 138, covers its lower 65 units.
        Children =
        [
            hollow.At(12, 30, Size.X - 24, 170),
            _picture.Around(Size.X / 2, 96),
            pocket.At(0, 138, Size.X, 172),
            new Pill(58, _count).Around(Size.X / 2, 232)
        ];
    }

    public void SetData(ItemStack stack)
    {
        _picture.Show(stack.GetIconSprite());
        _count.Text = $"{stack.amount:N0}";
    }
}
