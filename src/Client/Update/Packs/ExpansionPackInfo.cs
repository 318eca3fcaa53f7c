namespace Client.Update.Packs;

/// <summary>An optional package as the publisher lists it. Scripts see these names.</summary>
/// <param name="id">Also the name of its file.</param>
/// <param name="name">For players.</param>
/// <param name="url">Where it is.</param>
/// <param name="md5">The digest of its file in 32 lower-case hexadecimal digits.</param>
[ForScripts]
[method: NotForScripts]
public readonly record struct ExpansionPackInfo(string id, string name, string url, string md5);
