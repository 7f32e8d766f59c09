using Corvane.World;

namespace Corvane.Farm;

/// <summary>A crop that has a model for each stage of its growth. The last one is the ripe plant.</summary>
/// <param name="stages">Names of the models.</param>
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

    async Task Load(int index)
    {
        try
        {
            await _process.Show(this, App.Assets.BuildAsync(stages[index]), Set, plant => plant.Destroy());
        }
        catch when (_lastFrame == index)
        {
            // The next call shall try again.
            _lastFrame = -1;
            throw;
        }
    }

    void Set(SceneObject plant)
    {
        bool isRipe = _lastFrame == stages.Length - 1, isFirst = _view == null;
        _view?.Destroy();
        _view = Object.AddChild(plant);
        Foliage.DressCrop(plant, isRipe);
        // It can be tapped as high as it will be.
        Object.Scale = Vector3.One;
        Object.GetAbove<EntityView>()?.UpdateState();
        if (isFirst)
            return;
        Object.Scale = new(1, isRipe ? .8f : .35f, 1);
        Object.ScaleTo(1, .4f, Ease.OutBack);
    }
}
