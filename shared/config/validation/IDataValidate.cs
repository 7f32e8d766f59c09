namespace Corvane;

/// <summary>A part of a record that can check itself.</summary>
public interface IDataValidate
{
    void Validate(Validation.Context context, Validation.Result result);
}
