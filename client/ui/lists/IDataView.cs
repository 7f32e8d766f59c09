namespace Corvane.Gui;

/// <summary>Shows one item of a list.</summary>
public interface IDataView<in T>
{
    void SetData(T data);
}

/// <summary>Shows one item of a list, and first loads what is needed for this. The task completes when everything is visible.</summary>
public interface IDataViewAsync<in T>
{
    Task SetData(T data);
}
