return {
    controlEyes = true,
    eyes = 3,
    controlMouth = true,
    mouth = 5,
}
