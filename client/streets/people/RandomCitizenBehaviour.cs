using Corvane.Gui.World;

namespace Corvane.Streets;

/// <summary>Anybody from the town: who it is, chance decides.</summary>
public sealed class RandomCitizenBehaviour : CitizenBehaviour
{
    /// <param name="type">How they sound.</param>
    /// <param name="view">Their model.</param>
    public sealed record CitizenData(CitizenType type, string view);

    static readonly CitizenData[] CitizenViews =
        [new(CitizenType.Female, "citizen1"), new(CitizenType.Male, "citizen2"), new(CitizenType.Female, "citizen3"), new(CitizenType.Female, "citizen4"), new(CitizenType.Male, "citizen5")];

    readonly string _view;

    public RandomCitizenBehaviour() => (spawnedCitizenType, _view) = ChooseView();

    public CitizenType spawnedCitizenType { get; }

    internal static CitizenData ChooseView() => CitizenViews.GetVornRandomElement();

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
