using Corvane.Gui.World;

namespace Corvane.Streets;

/// <summary>Anybody from the town: who it is, chance decides.</summary>
public sealed class RandomCitizenBehaviour : CitizenBehaviour
{
    static readonly (CitizenType type, string view)[] CitizenViews =
        [(CitizenType.Female, "citizen1"), (CitizenType.Male, "citizen2"), (CitizenType.Female, "citizen3"), (CitizenType.Female, "citizen4"), (CitizenType.Male, "citizen5")];

    readonly string _view;

    public RandomCitizenBehaviour() => (spawnedCitizenType, _view) = ChooseView();

    public CitizenType spawnedCitizenType { get; }

    internal static (CitizenType type, string view) ChooseView() => CitizenViews.GetVornRandomElement();

    /// <summary>They wave, and show what they feel.</summary>
    /// <returns>The bubble, when it is open. Who asked for it closes it.</returns>
    public async Task<EmojiTooltip> PlayEmotionsAnim()
    {
        View.Alive()?.Model.PlayAnim("greeting");
        SoundConfig.C.GetCitizenSoundsByType(spawnedCitizenType)?.happy.PlayEntityInDefault(this);
        var tooltip = ui.AddUI(new EmojiTooltip("prosperity"), Bounds.Max.Y);
        await tooltip.Show(this);
        return tooltip;
    }

    protected override Task OnSpawn() => ReplaceView(_view);
}
