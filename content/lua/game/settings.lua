-- What the client's start-up has said of this run.
return {
    userName = "",
    typedName = "", -- as the player has written it
    password = "",
    serverIP = "127.0.0.1",
    serverPort = 0,
    isOffline = false,
    isAutoTest = false,
}
