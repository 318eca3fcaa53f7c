namespace Client.Input;

/// <summary>Something in the world that hears of taps on it or on what is below it.</summary>
public interface IClickable
{
    void OnClick();
}
