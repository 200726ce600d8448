// Road, ground and plants: light, mirror and fog at the vertices; a pixel only asks the shadow map once and tones.
layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec3 aColour;
layout(location = 3) in float aFinish;
layout(location = 4) in float aShade;
uniform mat4 uView, uToShadow;               // uView: world to clip space
uniform vec3 uSun, uSky, uEquator, uGround, uMirrorSky, uMirrorGround;
out vec3 vRest, vSun, vShadow;               // what is always there, what the sun adds, place in the shadow map
void main() {
    vec3 colour = aColour * aColour;
    vec3 n = normalize(aNormal), eye = normalize(uCamera - aPlace);
    float edge = 1.0 - max(dot(n, eye), 0.0);
    edge *= edge * edge;
    vRest = colour * (n.y > 0.0 ? mix(uEquator, uSky, n.y) : mix(uEquator, uGround, -n.y)) * aShade;
    vSun = colour * uSun * max(dot(n, uToSun), 0.0) * (0.55 + 0.45 * aShade);

    bool metal = aFinish > 0.55 && aFinish < 0.78, glow = aFinish > 0.92;
    float gloss = aFinish > 0.78 ? 0.6 : clamp(aFinish * 2.5, 0.0, 1.0), share = metal ? 0.6 + 0.4 * edge : gloss * (0.05 + 0.4 * edge);
    vec3 mirror = mix(uMirrorGround, uMirrorSky, smoothstep(-0.12, metal ? 0.12 : 0.35, reflect(-eye, n).y)) * aShade;
    vRest = mix(vRest, metal ? mirror * colour * 2.1 : mirror, share);
    vSun *= 1.0 - share;
    if (glow) { vRest = colour * (1.2 + 0.3 * (1.0 - edge)); vSun = vec3(0.0); }
    else if (aFinish > 0.78) vRest = max(vRest, colour * 0.8);

    vec3 way = aPlace - uCamera;
    float far = length(way), sun = pow(max(dot(way / far, uToSun), 0.0), 6.0);
    float mist = min(uFogShape.z, 1.0 - exp(-max(far - uFogShape.y, 0.0) * uFogShape.x)) * (glow ? 0.55 : 1.0);
    vRest = vRest * (1.0 - mist) + mix(uFog, uFogSun, sun) * mist;
    vSun *= 1.0 - mist;
    vShadow = (uToShadow * vec4(aPlace + n * 0.05, 1.0)).xyz * 0.5 + 0.5 - vec3(0.0, 0.0, 0.0006);
    gl_Position = uView * vec4(aPlace, 1.0);
}
