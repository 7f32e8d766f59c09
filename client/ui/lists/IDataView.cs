namespace Corvane.Gui;

/// <summary>Shows one item of a list.</summary>
public interface IDataView<in T>
{
    void SetData(T data);
}

/// <summary>Shows one item of a list, and takes its time: the task ends when all of it is there.</summary>
public interface IDataViewAsync<in T>
{
    Task SetData(T data);
}
