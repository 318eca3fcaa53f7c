namespace Client.Update.Program;

/// <summary>Takes the result of a routine: whoever starts it hands one over and reads it at the end.</summary>
public class UpdateRecordA<T>
{
    public T? value;
}
