using Corvane.World;

namespace Corvane.Farm;

/// <summary>Shows the growth of a crop that has a separate model for each stage.</summary>
/// <param name="stages">The names of the models, from the seedling to the ripe plant.</param>
public sealed class PrefabProgressBehaviour(params string[] stages) : Component, IProgressBehaviour
{
    readonly NewestLoad _process = new();
    SceneObject? _view;
    int _lastFrame = -1;

    public void SetProgress(float value)
    {
        int index = (int)(Math.Clamp(value, 0, 1) * (stages.Length - 1));
        if (index == _lastFrame)
            return;
        _lastFrame = index;
        Load(index).Forget();
    }

    /// <summary>Plays the harvest: the crop sinks into the soil, and bits of straw fly up. Destroys the crop at the end.</summary>
    public void Harvest(FarmEntityBehaviour field)
    {
        const float height = .3f, insideEdges = .8f;
        var size = new Vector3(field.Data.sizeX * insideEdges, height, field.Data.sizeY * insideEdges);
        Puff.Straw(field.Object, field.Object.WorldPosition + new Vector3(0, height, 0), size, count: 26);
        this.Animate(1, 0, .26f, scale => Object.Scale = new(1, scale, 1), Ease.InBack).OnEnd(_ =>
        {
            // Updates the clickable area, which now covers only the empty soil.
            field.View.Alive()?.UpdateState();
            this.DestroyObject();
        });
    }

    async Task Load(int index)
    {
        try
        {
            await _process.Show(this, App.Assets.BuildAsync(stages[index]), Set, plant => plant.Destroy());
        }
        catch when (_lastFrame == index)
        {
            // Makes the next call load the model again.
            _lastFrame = -1;
            throw;
        }
    }

    void Set(SceneObject plant)
    {
        bool isRipe = _lastFrame == stages.Length - 1, isFirst = _view == null;
        _view?.Destroy();
        _view = Object.AddChild(plant);
        Foliage.PrepareCrop(plant, isRipe);
        // The clickable area is calculated from the full height, before the animation makes the crop smaller.
        Object.Scale = Vector3.One;
        Object.GetAbove<EntityView>()?.UpdateState();
        if (isFirst)
            return;
        Object.Scale = new(1, isRipe ? .8f : .35f, 1);
        Object.ScaleTo(1, .4f, Ease.OutBack);
    }
}
