// What the wind does to plants, and whoever walks through them. The alpha of a vertex says how far it sways. Needs "mesh".
#pragma property _Wind float 1
#pragma switch WIND _Wind
#pragma property _GivesWay float 0
#pragma switch GIVES_WAY _GivesWay

#ifdef VERTEX
#ifdef GIVES_WAY
uniform vec4 _Obstacle; // whoever walks through the grass

vec3 PushAside(vec3 place, float softness)
{
  vec2 way = place.xz - _Obstacle.xz;
  float push = (1.0 - smoothstep(0.2, 1.4, length(way))) * softness;
  vec2 aside = normalize(way + vec2(0.001)) * push * 0.9;
  return vec3(aside.x, -push * 0.55, aside.y);
}
#endif

vec3 Sway(vec3 world)
{
#ifdef WIND
  float gust = sin(dot(world.xz, vec2(0.21, 0.13)) - Time.y * 1.1) * 0.5 + 0.7;
  float flutter = sin(dot(world, vec3(2.3, 1.1, 1.7)) + Time.y * 3.7) * 0.25;
  world += vec3(0.8, -0.15, 0.35) * ((gust + flutter) * Color.a * _Wind * 0.55);
#endif
#ifdef GIVES_WAY
  world += PushAside(world, Color.a);
#endif
  return world;
}
#endif
