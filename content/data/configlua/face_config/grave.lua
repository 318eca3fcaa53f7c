return {
    controlEyes = true,
    eyes = 1,
    controlMouth = false,
    mouth = 0,
}
