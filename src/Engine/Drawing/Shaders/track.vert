// Road, ground and plants.
layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec3 aColour;
layout(location = 3) in float aFinish;
layout(location = 4) in float aShade;
uniform mat4 uView;                          // world to clip space
out vec3 vShade, vLit, vShadow;
void main() {
    vec3 colour = aColour * aColour, n = normalize(aNormal), eye = normalize(uCamera - aPlace);
    float edge = 1.0 - max(dot(n, eye), 0.0);
    edge *= edge * edge;
    vec3 rest = colour * around(n) * aShade, sunlight = colour * uSun * max(dot(n, uToSun), 0.0) * (0.55 + 0.45 * aShade);

    bool metal = aFinish > 0.55 && aFinish < 0.78, glow = aFinish > 0.92;
    float gloss = aFinish > 0.78 ? 0.6 : clamp(aFinish * 2.5, 0.0, 1.0), share = metal ? 0.6 + 0.4 * edge : gloss * (0.05 + 0.4 * edge);
    vec3 mirror = mix(uMirrorGround, uMirrorSky, smoothstep(-0.12, metal ? 0.12 : 0.35, reflect(-eye, n).y)) * aShade;
    rest = mix(rest, metal ? mirror * colour * 2.1 : mirror, share);
    sunlight *= 1.0 - share;
    if (glow) { rest = colour * (1.2 + 0.3 * (1.0 - edge)); sunlight = vec3(0.0); }
    else if (aFinish > 0.78) rest = max(rest, colour * 0.8);

    vShade = tone(throughFog(rest, aPlace, glow));
    vLit = tone(throughFog(rest + sunlight, aPlace, glow));
    vShadow = shadowPlace(aPlace, n);
    gl_Position = uView * vec4(aPlace, 1.0);
}
