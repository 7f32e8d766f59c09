/*
 * Demonstrates short UI animations: a counter that rolls and pulses, a button that refuses, a star
 * that pops, and signs that keep asking for a click. The constructor builds the groups and wires
 * the clicks, while OnEnable sets the counter and starts the signs whenever the page is enabled.
 */
namespace Corvane.Gallery;

[Template("Gallery/UI kit/Movements")]
public sealed class MotionsPage : Page
{
    readonly Counter _money = new("money") { HasPlus = true };
    long _amount = 1000;

    public MotionsPage()
    {
        var reward = Button("Collect", Tone.Leaf);
        reward.Clicked = Collect;
        Add("A counter changes and pulses", Line(reward, Gap(400), _money));

        var refused = Button("Not possible", Tone.Berry);
        refused.Clicked = () => refused.Refuse();
        var star = Icons.Image("exp", 140);
        var pop = Button("Pop", Tone.Honey);
        pop.Clicked = () => star.Pop();
        Add("A click is refused, a star celebrates", Line(refused, Gap(60), pop, star));

        Pin = new("bread");
        Add("Signs that wait for a click", Line(Pin, Gap(60), Quest));
    }

    Pin Pin { get; }
    Image Quest { get; } = Icons.Image("letter", 110);

    protected override void OnEnable()
    {
        base.OnEnable();
        _money.Roll(_amount, seconds: 0);
        Pin.Bob();
        Quest.Hop();
    }

    void Collect()
    {
        // The total is kept here and the counter is only told the result, so clicks add up: 1000,
        // 1240, 1480.
        _amount += 240;
        _money.Roll(_amount);
        _money.Pulse();
    }

    static BlockButton Button(string text, Tone tone) => new(tone, text) { Rect = { Size = new(260, 90) } };

    static Panel Gap(float width) => new() { Rect = { Size = new(width, 10) } };
}
