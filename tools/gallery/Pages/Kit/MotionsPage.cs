namespace Corvane.Gallery;

[Template("Gallery/UI kit/Movements")]
public sealed class MotionsPage : Page
{
    readonly Counter _money = new("money") { HasPlus = true };
    readonly Panel _over = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    long _amount = 1000;

    public MotionsPage()
    {
        var reward = Button("Collect", Tone.Leaf);
        reward.Clicked = () => Collect(reward).Forget();
        Add("Rewards fly to their counter, which rolls", Line(reward, Gap(400), _money));

        var refused = Button("Not possible", Tone.Berry);
        refused.Clicked = () => refused.Refuse();
        var star = Icons.Image("exp", 140);
        var pop = Button("Pop", Tone.Honey);
        pop.Clicked = () => star.Pop();
        Add("Refused, celebrated", Line(refused, Gap(60), pop, star));

        Pin = new("bread");
        Add("Waiting: a pin bobs, a finished quest hops, a hand taps", Line(Pin, Gap(60), Quest, Gap(60), Hand));
        Area.Object.AddChild(_over);
    }

    Pin Pin { get; }
    Image Quest { get; } = Icons.Image("letter", 110);
    Image Hand { get; } = Icons.Image("handUp", 120);

    protected override void OnEnable()
    {
        base.OnEnable();
        _money.Roll(_amount, seconds: 0);
        Pin.Bob();
        Quest.Hop();
        Hand.Tap(new(-.3f, .95f));
    }

    async Task Collect(BlockButton from)
    {
        _amount += 240;
        await Motions.Fly(_over, "money", 8, from.Rect.WorldAt(.5f, .5f), _money);
        _money.Roll(_amount);
    }

    static BlockButton Button(string text, Tone tone) => new(tone, text) { Rect = { Size = new(260, 90) } };

    static Panel Gap(float width) => new() { Rect = { Size = new(width, 10) } };
}
