/*
 * Builds the gallery screen that asks whether to give up a purchase. Create loads the figure
 * before AddQuestion needs it, and AddQuestion lays out the popup: the figure on the left, and on
 * the right a cabinet with a gap on its shelf, a sentence and two buttons.
 */
namespace Corvane.Gallery;

/// <summary>Whether to give up a purchase: what is on the counter has its place on the shelf.</summary>
public sealed class PurchaseCancelPage : ScreenPage
{
    [Template("Gallery/Screens: Services/Cancel a purchase")]
    public static async Task<PurchaseCancelPage> Create()
    {
        var page = await Over(LandPage.Look(-4.2f, -2, 9), new PurchaseCancelPage());
        page.Veil(.59f);
        page.AddQuestion(await LoadFigure("jeff"));
        return page;
    }

    void AddQuestion(Sprite jeff)
    {
        // The right-hand column is measured from inner: it runs from 1132 - 640 - 36 = 456 to
        // 1096. The cabinet, the sentence and the outer edges of the two buttons all keep to it.
        const float width = 1160, height = 760, inner = width - 28, shelf = 640;
        var paper = AddPopup("Put it back?", 960 - width / 2, 560 - height / 2, width, height);
        paper.Add(new Figure(jeff, 560).OnFoot(222, 700));
        var cabinet = Shape(new ShelfShape([176]));
        cabinet.Add(Icons.Image("cashSack", 176).Around(126, 106), Icons.Image("cashChest", 190).Around(514, 100), Icons.Image("cashChestFront", 190).Around(514, 100));
        // The dashed gap, the arrow and the crate on the counter share x = 320, so that the arrow
        // points from the crate straight up to its place.
        cabinet.Add(Shape(new PlateShape(Palette.White.Fade(.25f), 24) { Line = (Palette.White, 5), IsDashed = true }).Around(320, 96, 150, 140));
        // On the counter, with a way back.
        cabinet.Add(new Glyph("up", 60).Around(320, 232, 60, 60), Icons.Image("cashCrate", 190).Around(320, 344));
        paper.Add(cabinet.At(inner - shelf - 36, 74, shelf, 440));
        paper.Add(Lettering.Sentence("Nothing has been paid yet.", 33).Centred().Around(inner - shelf / 2 - 36, 556, shelf, 56));
        paper.Add(new BlockButton(Tone.Milk, "Put it back", 28) { FontSize = 38 }.At(inner - shelf - 36, 598, 300, 108), new BlockButton(Tone.Leaf, "Go on", 28) { FontSize = 44 }.At(inner - 356, 598, 320, 108));
    }
}
