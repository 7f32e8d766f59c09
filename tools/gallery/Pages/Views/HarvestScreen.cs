namespace Corvane.Gallery;

/// <summary>A sample screen. It shows how little code a screen needs that is built with <see cref="ProtoGui"/>.</summary>
public sealed class HarvestScreen : ProtoGuiScreen, IScreenSetup
{
    static readonly SampleText
        Title = new("Harvest of the week", "Урожай недели", "今週の収穫"),
        Praise = new("Your neighbours are impressed!", "Соседи впечатлены!", "ご近所さんも感心しています！"),
        Thanks = new("Thank you", "Спасибо", "ありがとう");

    public Task Setup() => Task.CompletedTask;

    protected override void Fill(ProtoGui gui)
    {
        CreateDefaultScreenPanel(ref gui, Title);
        gui.Text(Praise, size: 34);
        gui.List<ItemStack>(DefaultItemStackList).SetData(
            [SampleGame.Goods("wheat", 120), SampleGame.Goods("corn", 84), SampleGame.Goods("milk", 36), SampleGame.Goods("strawberryJam", 12)]);
        gui.Space(10);
        gui.Button(Close).Text(Thanks, size: 38);
    }
}
