// Racers and what can be collected or hit: these also have highlights and a bright rim.
layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec3 aColour;
layout(location = 3) in float aFinish;       // matt 0, satin 0.2, gloss 0.4, metal 0.7, signal 0.85, glow 1
layout(location = 4) in float aShade;        // contact shade from the model builder
uniform mat4 uView, uModel;                  // world to clip space, model to world
uniform vec3 uTint, uRim, uGlow;              // uGlow: light of its own, beyond its colours
out vec3 vShade, vLit, vShadow;
void main() {
    vec3 place = (uModel * vec4(aPlace, 1.0)).xyz, colour = aColour * aColour * uTint * uTint;
    vec3 n = normalize(mat3(uModel) * aNormal), eye = normalize(uCamera - place), r = reflect(-eye, n);
    float sun = max(dot(n, uToSun), 0.0), edge = 1.0 - max(dot(n, eye), 0.0);
    edge *= edge * edge;
    vec3 rest = colour * around(n) * aShade, sunlight = colour * uSun * sun * (0.55 + 0.45 * aShade);

    bool metal = aFinish > 0.55 && aFinish < 0.78, glow = aFinish > 0.92;
    float gloss = aFinish > 0.78 ? 0.6 : clamp(aFinish * 2.5, 0.0, 1.0), share = metal ? 0.6 + 0.4 * edge : gloss * (0.05 + 0.4 * edge);
    float spot = sun > 0.0 ? pow(max(dot(r, uToSun), 0.0), mix(14.0, 60.0, gloss)) * gloss : 0.0;
    vec3 mirror = mix(uMirrorGround, uMirrorSky, smoothstep(-0.12, metal ? 0.12 : 0.35, r.y)) * aShade;
    rest = mix(rest, metal ? mirror * colour * 2.1 : mirror, share) + uRim * edge * aShade * (n.y * 0.5 + 0.5) + uGlow;
    vec3 lit = rest + sunlight * (1.0 - share) + uSun * spot * (metal ? colour * 1.15 : vec3(0.35));
    if (aFinish > 0.78) {
        vec3 least = colour * (0.8 + 0.25 * max(n.y, 0.0));
        rest = glow ? colour * (1.2 + 0.3 * (1.0 - edge)) : max(rest, least);
        lit = glow ? rest : max(lit, least);
    }
    vShade = tone(throughFog(rest, place, glow));
    vLit = tone(throughFog(lit, place, glow));
    vShadow = shadowPlace(place, n);
    gl_Position = uView * vec4(place, 1.0);
}
