-- The numbers of the messages that travel between the game and its server.
return {
    gameData = 34, -- holds a command that the client reads by itself

    fromServer = {
        challenge = 1, keyExchange = 2, gameData = 34,
        welcome = 100, refused = 101, enter = 102, leave = 103, chat = 104, pong = 105, move = 106,
        garden = 110, pockets = 111, voice = 112,
    },

    toServer = {
        move = 1001, chat = 1002, ping = 1003, perform = 1004, hit = 1005,
        garden = 1010, pockets = 1011, voice = 1012,
    },
}
