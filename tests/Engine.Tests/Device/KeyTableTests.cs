using Engine.Device;
using Engine.Input;
using SDL;

namespace Engine.Tests.Device;

public sealed class KeyTableTests
{
    [Theory]
    [InlineData(SDL_Keycode.SDLK_Z, SDL_Scancode.SDL_SCANCODE_W, KeyCode.W)] // French
    [InlineData(SDL_Keycode.SDLK_W, SDL_Scancode.SDL_SCANCODE_Z, KeyCode.Z)]
    [InlineData(SDL_Keycode.SDLK_M, SDL_Scancode.SDL_SCANCODE_SEMICOLON, KeyCode.M)]
    [InlineData(SDL_Keycode.SDLK_F, SDL_Scancode.SDL_SCANCODE_E, KeyCode.F)] // Colemak
    [InlineData(SDL_Keycode.SDLK_O, SDL_Scancode.SDL_SCANCODE_S, KeyCode.S)] // Dvorak: who steps back doesn't open what O stands for
    [InlineData(SDL_Keycode.SDLK_W, SDL_Scancode.SDL_SCANCODE_UNKNOWN, KeyCode.W)] // a keyboard on the screen
    [InlineData((SDL_Keycode)0xE9, SDL_Scancode.SDL_SCANCODE_W, KeyCode.W)] // é on a Bépo keyboard
    public void OneWalksByWhereKeysLieAndOpensMenusByTheirLetters(SDL_Keycode letter, SDL_Scancode place, KeyCode expected)
        => Assert.Equal(expected, KeyTable.Find(letter, place, isTyping: false));

    [Fact]
    public void ShortcutsOfTextFieldsGoByLetters()
        => Assert.Equal(KeyCode.A, KeyTable.Find(SDL_Keycode.SDLK_A, SDL_Scancode.SDL_SCANCODE_Q, isTyping: true));
}
